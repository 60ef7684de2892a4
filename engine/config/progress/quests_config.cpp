/*
 * Validates the quest setup against the rest of the content, and picks the reward for each pass of
 * a cyclic track entry. QuestsConfig::AssertSetupValidity drives the checks and hands the loaded
 * quests to the helpers, because the config alone holds only ids and amounts. The quests must
 * therefore be available from the container's GameMetadataController before the config is checked.
 * AssignedQuestsAmount is the shared total that limits both the starting quests and the quest
 * completion trackers.
 */
#include "engine/config/progress/quests_config.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/config/game_metadata_controller.h"
#include "engine/config/progress/daily_quests.h"
#include "engine/foundations/game_container.h"
#include "platform/core/description.h"
#include "platform/core/exception.h"

namespace engine {

using platform::Ptr;

namespace {

void AssertEnoughQuests(const QuestsConfig& config, const GameMetadataController& content, IAssertTool& assert,
                        Ptr<const platform::Object> source) {
  assert.IsNotNullOrEmpty(config.QuestAmountPerDifficulty, "[QuestsConfig] QuestAmountPerDifficulty not empty or null",
                          source);
  for (const auto& [difficulty, amount] : config.QuestAmountPerDifficulty) {
    std::int32_t total = 0;
    // Adds 1 for each quest that has a target for this difficulty. A quest that supports several
    // difficulties counts once for each of them.
    for (const auto& [id, quest] : content.Quests()) total += quest->Supports(difficulty);
    assert.IsTrue(amount > 0, "[QuestsConfig] QuestAmount > 0", source);
    // The division rounds down, and exactly half is accepted: 6 or 7 available quests allow an
    // amount of 3 but not 4. Since the amount must also be positive, each listed difficulty needs
    // at least 2 quests.
    assert.IsTrue(amount <= total / 2,
                  fmt::format("[QuestsConfig] To ensure refreshed quest can select a new quest that wasn't just "
                              "completed, amount of quests for difficulty {} should be less than half of the total "
                              "quests available for that difficulty.\n (questAmount: {}, totalQuests: {})",
                              platform::NameOf(difficulty), amount, total),
                  source);
  }
}

void AssertTrackHasNoHole(const QuestsConfig& config, IAssertTool& assert, Ptr<const platform::Object> source) {
  assert.IsNotNullOrEmpty(config.RewardTrack, "[QuestsConfig] Reward track not empty", source);
  // Sorts a copy, because the config is const and its entries may be listed in any order.
  auto track = config.RewardTrack;
  // A null entry gets place 0, so it sorts to the front and fails the comparison instead of being
  // dereferenced.
  const auto placeOf = [](const auto& entry) { return entry ? entry->RequiredQuestCompletion() : 0; };
  std::ranges::sort(track, {}, placeOf);
  std::int32_t expected = 0;
  for (const auto& entry : track) {
    ++expected;
    assert.AssertIntegrity(entry, source, false);
    // The places must be exactly 1, 2, 3 and so on. The track 1, 2, 4 fails at its third entry,
    // where 3 is expected. Duplicates fail as well: in 1, 1, 2 the second entry should be 2. After
    // the first mismatch, later entries can fail too, so the first number reported is the one to
    // look at.
    assert.IsTrue(
        placeOf(entry) == expected,
        fmt::format("[QuestsConfig] Reward track has an hole, missing entry for quest completion {}", expected),
        source);
  }
}

void AssertFirstQuestsExist(const QuestsConfig& config, const GameMetadataController& content, IAssertTool& assert,
                            Ptr<const platform::Object> source) {
  // Only the totals are compared, not the amounts for each difficulty. The comparison function
  // gives the right result even if the two counts differ in signedness.
  assert.IsTrue(std::cmp_greater_equal(config.AssignedQuestsAmount(), config.FtueQuests.Count()),
                fmt::format("[QuestsConfig] StartingQuests amount needs to be smaller or equal total expected "
                            "quests\nStartingQuests: {}\nTotalQuestAmount: {}",
                            config.FtueQuests.Count(), config.AssignedQuestsAmount()),
                source);
  for (const auto& [id, difficulty] : config.FtueQuests) {
    const auto quest = content.GetQuestById(id);
    assert.IsNotNull(quest, fmt::format("[QuestsConfig] ftue Quest with id {} not found", id.ToString()), source);
    // A quest that isn't found passes here, as the check above already covers it. This also avoids
    // a null access if the assert tool carries on after a failure.
    assert.IsTrue(!quest || quest->Supports(difficulty),
                  fmt::format("[QuestsConfig] ftue Quest with id {} does not support difficulty {}", id.ToString(),
                              platform::NameOf(difficulty)),
                  source);
  }
}

}  // namespace

void BaseQuestRewardTrackEntry::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                    Ptr<const platform::Object> source) const {
  assert.IsTrue(_requiredQuestCompletion > 0, "[RewardTrackEntry] RequiredDailyQuestCompletion > 0", source);
}

void QuestRewardTrackEntry::AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                                                Ptr<const platform::Object> source) const {
  // The override replaces the base check, so it has to be called explicitly to keep the test for a
  // positive place.
  BaseQuestRewardTrackEntry::AssertSetupValidity(assert, container, source);
  assert.AssertIntegrity(Rewards, source, false);
}

platform::Ref<const IPlayerReward> CyclicRewardTrackEntry::GetRewards(std::int32_t tracksCompleted) const {
  // Both cases must be stopped before the modulo: an empty list would divide by zero, and a
  // negative count would turn into a huge index when cast.
  if (tracksCompleted < 0 || CyclicRewards.empty()) {
    throw platform::ArgumentException("The track has no reward for that pass", "tracksCompleted");
  }
  // The count starts at 0 and wraps around: with 3 rewards, passes 0, 1, 2 and 3 give entries 0,
  // 1, 2 and 0.
  return CyclicRewards[static_cast<std::size_t>(tracksCompleted) % CyclicRewards.size()];
}

void CyclicRewardTrackEntry::AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                                                 Ptr<const platform::Object> source) const {
  BaseQuestRewardTrackEntry::AssertSetupValidity(assert, container, source);
  assert.IsNotNullOrEmpty(CyclicRewards, "Cannot be null", source);
  assert.AssertIntegrity(CyclicRewards, source, false);
}

std::int32_t QuestsConfig::AssignedQuestsAmount() const {
  std::int32_t total = 0;
  // An empty map gives 0, in which case no starting quest and no quest completion target would be
  // accepted.
  for (const auto& [difficulty, amount] : QuestAmountPerDifficulty) total += amount;
  return total;
}

void QuestsConfig::AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                                       Ptr<const platform::Object> source) const {
  const auto& content = container.GetInstance<GameMetadataController>();
  AssertEnoughQuests(*this, content, assert, source);
  // Zero is valid and means no cooldown.
  assert.IsTrue(QuestCooldown >= platform::TimeSpan(), "[QuestsConfig] MinimalTimeLeftForQuestRefresh >= 0", source);
  for (const float threshold : NotificationNormalizedThresholds) {
    // Both ends are excluded, so a threshold can't lie at the very start or end of the normalized
    // range. An empty list passes.
    assert.IsTrue(threshold > 0 && threshold < 1, "[QuestsConfig] 0 < NotificationThresholds < 1", source);
  }
  AssertTrackHasNoHole(*this, assert, source);
  AssertFirstQuestsExist(*this, content, assert, source);
  assert.IsNotNull(LockCondition, "[QuestsConfig] LockCondition is null", source);
  assert.AssertIntegrity(LockCondition, source, false);
  assert.IsNotNullOrEmpty(StreakBonuses, "[QuestsConfig] BonusPerStreakLevel is empty", source);
  assert.AssertIntegrity(StreakBonuses, source, false);
}

void BaseQuestRewardTrackEntry::Describe(platform::Description<BaseQuestRewardTrackEntry>& type) {
  // Registers no type name, as only the two derived entries are named. Both include this member
  // through their Base call.
  type.Member<&BaseQuestRewardTrackEntry::_requiredQuestCompletion>("RequiredQuestCompletion");
}

void QuestRewardTrackEntry::Describe(platform::Description<QuestRewardTrackEntry>& type) {
  type.Named("Varnhold.Core.Data.Metadata.QuestRewardTrackEntry", "Varnhold.Core.Data")
      .Base<BaseQuestRewardTrackEntry>()
      .Member<&QuestRewardTrackEntry::Rewards>("Rewards");
}

void CyclicRewardTrackEntry::Describe(platform::Description<CyclicRewardTrackEntry>& type) {
  type.Named("Varnhold.Core.Data.Metadata.CyclicRewardTrackEntry", "Varnhold.Core.Data")
      .Base<BaseQuestRewardTrackEntry>()
      .Member<&CyclicRewardTrackEntry::CyclicRewards>("CyclicRewards");
}

// The track and the streak bonuses are registered under names other than their C++ members. The
// strings must keep matching the content data when a member is renamed.
void QuestsConfig::Describe(platform::Description<QuestsConfig>& type) {
  type.Named("Varnhold.Core.Data.Metadata.QuestsConfig", "Varnhold.Core.Data")
      .Member<&QuestsConfig::QuestAmountPerDifficulty>("QuestAmountPerDifficulty")
      .Member<&QuestsConfig::NotificationNormalizedThresholds>("NotificationNormalizedThresholds")
      .Member<&QuestsConfig::QuestCooldown>("QuestCooldown")
      .Member<&QuestsConfig::FtueQuests>("FtueQuests")
      .Member<&QuestsConfig::RewardTrack>("QuestRewardTrack")
      .Member<&QuestsConfig::LockCondition>("LockCondition")
      .Member<&QuestsConfig::StreakBonuses>("BonusPerStreakLevel");
}

}  // namespace engine
