/*
 * Converts between player levels and experience, checks the level table, and finds the features
 * that open at a given level. Both conversions walk the table through GetXpRequirementForLevel,
 * which repeats the last entry for all levels beyond the table. They have to agree on that rule,
 * or a total computed for a level would not convert back to the same level. Sums are kept in 64
 * bits although the entries have 32.
 */
#include "engine/config/progress/player_levels.h"

#include <algorithm>
#include <limits>

#include "engine/config/game_config.h"
#include "engine/config/lockers/feature_lockers.h"
#include "engine/config/progress/achievements.h"
#include "engine/config/progress/daily_returns.h"
#include "engine/config/progress/season_pass.h"
#include "engine/model/enumerations/reward_types.h"
#include "platform/core/description.h"
#include "platform/core/exception.h"

namespace engine {

using platform::Ptr;

std::int64_t PlayerLevelsMetadata::GetXpRequirementForLevel(std::int32_t playerLevel) const {
  if (playerLevel < 0 || XpPerLevel.empty()) throw platform::ArgumentException("There is no such level", "playerLevel");
  // Levels past the end get the last entry: with the table {100, 200}, level 0 needs 100, and
  // levels 1, 2 and 50 need 200 each.
  return XpPerLevel[std::min(static_cast<std::size_t>(playerLevel), XpPerLevel.size() - 1)];
}

std::int64_t PlayerLevelsMetadata::GetAccumulativeXpRequirementForLevel(std::int32_t playerLevel) const {
  std::int64_t total = 0;
  std::int32_t level = 0;
  for (; level < playerLevel && level < std::ssize(XpPerLevel); ++level) total += GetXpRequirementForLevel(level);
  // The loop adds the table entries, and the remaining levels are multiplied instead of walked.
  // With {100, 200}, level 4 needs 100 + 200 + 2 * 200 = 700. Level 0 needs 0.
  return level < playerLevel ? total + (playerLevel - level) * GetXpRequirementForLevel(level) : total;
}

std::int32_t PlayerLevelsMetadata::GetLevelForXpAmount(std::int64_t xpAmount) const {
  std::int32_t level = 0;
  // Stops before the last entry, because that one repeats and is handled by the division below.
  // With {100, 200} and 650 experience, level 0 takes 100, and 550 / 200 adds 2 levels to level 1,
  // which gives level 3.
  for (; level + 1 < std::ssize(XpPerLevel); ++level) {
    if (xpAmount < GetXpRequirementForLevel(level)) return level;
    xpAmount -= GetXpRequirementForLevel(level);
  }
  // All further levels need the same experience. The check prevents an infinite number of levels if they need none.
  const std::int64_t step = GetXpRequirementForLevel(level);
  if (step <= 0) return level;
  // The upper bound keeps the sum within 32 bits, and the lower bound keeps negative experience
  // from giving a negative level.
  return level + static_cast<std::int32_t>(
                     std::clamp<std::int64_t>(xpAmount / step, 0, std::numeric_limits<std::int32_t>::max() - level));
}

void PlayerLevelsMetadata::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                               Ptr<const platform::Object> source) const {
  assert.IsNotNullOrEmpty(Rewards, "[PlayerLevelsMetadata] levelup Rewards are null", source);
  for (const auto& reward : Rewards) {
    // The null test only protects the call; the integrity check below still receives the null
    // entry.
    assert.IsTrue(!reward || std::ranges::all_of(reward->GetAllRewardTypes(), IsMetaReward),
                  "[PlayerLevelsMetadata] all level up rewards must be meta rewards", source);
    assert.AssertIntegrity(reward, source, false);
  }
  assert.IsNotNullOrEmpty(XpPerLevel, "[PlayerLevelsMetadata] XpPerLevel is null", source);
  for (const std::int32_t xp : XpPerLevel) {
    assert.IsTrue(xp > 0, "[PlayerLevelsMetadata] XpPerLevel must be greater than 0", source);
  }
}

void PlayerLevelsMetadata::Describe(platform::Description<PlayerLevelsMetadata>& type) {
  type.Named("Varnhold.Core.Data.Metadata.PlayerLevelsMetadata", "Varnhold.Core.Data")
      .Member<&PlayerLevelsMetadata::Rewards>("Rewards")
      .Member<&PlayerLevelsMetadata::XpPerLevel>("XpPerLevel");
}

platform::OrderedSet<ClientOnlyMetaFeatureType> GetUnlockedFeaturesAtPlayerIndex(
    const GameConfigMetadata& gameConfig, const SeasonPassConfig& seasonPassConfig, std::int32_t levelIndex) {
  using enum ClientOnlyMetaFeatureType;
  const ClientOnlyNavBarContentLockersConfig& tabs = *gameConfig.ClientOnlyNavBarContentLockers;
  const std::pair<ClientOnlyMetaFeatureType, Ptr<const IContentLocker>> lockers[] = {
      {DailyReward, gameConfig.DailyRewardMetadata->ContentLocker},
      {Achievements, gameConfig.AchievementsConfig->ContentLocker},
      {PermaItems, tabs.RelicsTabContentLocker},
      {HeroCenter, tabs.HeroCenterTabContentLocker},
      {Library, tabs.LibraryTabContentLocker},
      {Shop, tabs.ShopTabContentLocker},
      {SeasonPass, seasonPassConfig.LockCondition},
      {DailyQuest, seasonPassConfig.LockCondition},
      {RetentionMilestones, gameConfig.RetentionMilestonesConfig->ContentLocker},
  };
  platform::OrderedSet<ClientOnlyMetaFeatureType> features;
  for (const auto& [feature, locker] : lockers) {
    const auto byLevel = platform::As<const PlayerLevelContentLocker>(locker);
    // Lockers count levels from 1 and the index from 0, so a target of 5 matches index 4. Other
    // kinds of locker fail the cast and are skipped. The season pass and the daily quests share
    // one locker, so they appear together.
    if (byLevel && byLevel->Target - 1 == levelIndex) features.Add(feature);
  }
  return features;
}

}  // namespace engine
