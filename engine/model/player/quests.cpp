/*
 * Runs the player's quest list, in which each quest is a state object stored under its id. A quest
 * becomes active, claimable and then claimed by having its object replaced, so a caller that kept
 * the old reference holds an outdated state. RemoveQuest puts a placeholder in the gap. Claim
 * turns claimable quests into claimed ones, adds track points and collects rewards; a full track
 * raises the streak, which decides the bonus of later claims. NameQuestsAsListed restores the ids
 * that this relies on.
 */
#include "engine/model/player/quests.h"

#include <fmt/format.h>

#include <algorithm>
#include <iterator>

#include "engine/contracts/context.h"
#include "engine/contracts/quests.h"
#include "engine/foundations/debug.h"
#include "engine/foundations/time_utils.h"
#include "platform/core/description.h"

namespace engine {

namespace {

// Quests of other types are skipped, because As gives an empty reference for them. The result has
// its own references, so callers can replace entries in the map while they go through it.
template <class State>
std::vector<platform::Ref<State>> AllOf(
    const platform::OrderedMap<platform::Guid, platform::Ref<BaseQuestState>>& quests) {
  std::vector<platform::Ref<State>> states;
  for (const auto& [id, quest] : quests) {
    if (auto state = quest.As<State>()) states.push_back(std::move(state));
  }
  return states;
}

platform::DateTime Now(const IGameContext& context) {
  return context.Container().GetInstance<ITimeUtils>().GetCurrentUtcDateTime();
}

}  // namespace

// A fresh id lets several placeholders stand side by side in a map keyed by id.
platform::Ref<PlaceholderQuestState> PlaceholderQuestState::CreatePlaceholderQuest() {
  return platform::Make<PlaceholderQuestState>(platform::Guid::New(), 0, QuestDifficultyType::Easy);
}

QuestsPlayerData::QuestsPlayerData(const IQuestsConfig& questsConfig) {
  for (std::int32_t i = 0; i < questsConfig.AssignedQuestsAmount(); ++i) AddPlaceholderQuest();
}

std::vector<platform::Ref<BaseQuestState>> QuestsPlayerData::GetQuests() const {
  return AllOf<BaseQuestState>(_assignedQuests);
}
std::vector<platform::Ref<ActiveQuestState>> QuestsPlayerData::GetAllActiveQuests() const {
  return AllOf<ActiveQuestState>(_assignedQuests);
}
std::vector<platform::Ref<ClaimableQuestState>> QuestsPlayerData::GetAllClaimableQuest() const {
  return AllOf<ClaimableQuestState>(_assignedQuests);
}
std::vector<platform::Ref<ClaimedQuestState>> QuestsPlayerData::GetAllClaimedQuest() const {
  return AllOf<ClaimedQuestState>(_assignedQuests);
}

platform::Ref<BaseQuestState> QuestsPlayerData::GetQuestStateById(const platform::Guid& id) const {
  const platform::Ref<BaseQuestState>* const quest = _assignedQuests.Find(id);
  return quest ? *quest : nullptr;
}

void QuestsPlayerData::ChangeQuestStateToActiveQuest(const platform::Guid& id,
                                                     platform::Ref<ActiveQuestState> newQuestState, IDebug& debug) {
  // Read before the move below, because within one call the order of evaluating the arguments is
  // not fixed. The new state must not be null.
  const platform::Guid newId = newQuestState->Id;
  // The new state may have another id than the old one, so the old entry is removed and not just
  // overwritten. If there is none, the new state is dropped.
  if (!_assignedQuests.Remove(id)) {
    debug.Log(fmt::format("ChangeQuestState: Quest with Id {0} not found in", id.ToString()), DebugMessageType::Error);
    return;
  }
  _assignedQuests.Set(newId, std::move(newQuestState));
}

void QuestsPlayerData::ChangeQuestStateToClaimAble(const ActiveQuestState& quest, const ITimeUtils& timeUtils,
                                                   IDebug& debug) {
  // Reaching the target is enough: 5 of 5 passes, while 4 of 5 is refused and the quest stays
  // active.
  if (quest.CurrentProgress < quest.Target) {
    debug.Log(fmt::format("ChangeQuestStateToClaimAble: Quest with Id {0} is not completed yet", quest.Id.ToString()),
              DebugMessageType::Error);
    return;
  }
  _assignedQuests.Set(quest.Id, platform::Make<ClaimableQuestState>(quest.Id, quest.Target, quest.DifficultyType,
                                                                    timeUtils.GetCurrentUtcDateTimeOffset()));
}

void QuestsPlayerData::RemoveQuest(const platform::Guid& questId, IDebug& debug) {
  if (!_assignedQuests.Remove(questId)) {
    debug.Log(fmt::format("RemoveQuest: Quest with Id {0} not found in", questId.ToString()), DebugMessageType::Error);
    return;
  }
  // Keeps the number of quests the same. An unknown id returns earlier, or the list would grow by
  // one.
  AddPlaceholderQuest();
}

PlaceholderQuestState& QuestsPlayerData::AddPlaceholderQuest() {
  const auto placeholder = PlaceholderQuestState::CreatePlaceholderQuest();
  _assignedQuests.Set(placeholder->Id, placeholder);
  return *placeholder;
}

void QuestsPlayerData::TruncateQuests(std::int32_t maxQuests) {
  // With 5 quests and a maximum of 3 the surplus is 2, and the first two in the map's order go. A
  // list that is short enough gives 0 or less, and nothing is removed.
  std::int64_t surplus = static_cast<std::int64_t>(_assignedQuests.Count()) - maxQuests;
  for (const auto& [id, quest] : _assignedQuests) {
    if (surplus-- <= 0) break;
    _assignedQuests.Remove(id);
  }
}

// Completes at most one track per call. Both exceptions are thrown before any member changes, so a
// wrong configuration uses up no claimable quest.
std::vector<platform::Ref<const IPlayerReward>> QuestsPlayerData::Claim(const IGameContext& context,
                                                                        const IQuestsConfig& questsConfig) {
  std::int32_t trackLength = 0;
  platform::OrderedMap<std::int32_t, platform::Ref<const IPlayerReward>> rewardsOnTrack;
  for (const auto& entry : questsConfig.QuestRewardTrack()) {
    const std::int32_t points = entry->RequiredQuestCompletion();
    if (!rewardsOnTrack.TryAdd(points, entry->GetRewards(_tracksCompleted))) {
      throw platform::Exception(fmt::format("The quests' reward track pays twice at {0} points", points));
    }
    trackLength = std::max(trackLength, points);
  }
  // With a length of 0, each call would count a completed track and raise the streak.
  if (trackLength <= 0) throw platform::Exception("The quests' reward track is empty");

  const auto bonuses = questsConfig.BonusPerStreakLevel();
  // Streaks longer than the list get its last bonus: with 3 bonuses, a streak of 5 gives level 3
  // and so bonuses[2]. A streak of 0 gives none. The level is fixed before the loop, so a track
  // completed in this call counts only for the next one.
  const std::int64_t streakLevel = std::min<std::int64_t>(std::ssize(bonuses), _questStreakCount);
  const platform::Ref<const IPlayerReward> streakBonus = streakLevel > 0 ? bonuses[streakLevel - 1] : nullptr;

  std::vector<platform::Ref<const IPlayerReward>> rewards;
  for (const platform::Ref<ClaimableQuestState>& quest : GetAllClaimableQuest()) {
    // Quests beyond the end of the track stay claimable for the next call: at 8 points of 10, two
    // out of five are claimed.
    if (_accumulatedTrackPoints >= trackLength) break;
    _assignedQuests.Set(quest->Id, platform::Make<ClaimedQuestState>(*quest));
    ++_accumulatedTrackPoints;
    if (const auto* const reward = rewardsOnTrack.Find(_accumulatedTrackPoints)) {
      rewards.push_back(*reward);
      if (streakBonus) rewards.push_back(streakBonus);
    }
  }
  if (_accumulatedTrackPoints >= trackLength) {
    // Subtracting, and not setting to 0, keeps points beyond the end: 12 points on a track of 10
    // leave 2.
    _accumulatedTrackPoints -= trackLength;
    ++_tracksCompleted;
    ProgressStreak(context);
  }
  return rewards;
}

void QuestsPlayerData::ProgressStreak(const IGameContext& context) {
  ++_questStreakCount;
  ExtendStreakTime(context);
}

void QuestsPlayerData::ExtendStreakTime(const IGameContext& context) {
  // Counts from now and not from the previous limit, so repeated calls do not add up: calls at
  // 10:00 and 11:00 give 11:00 on the next day.
  _questStreakResetTimeUtc = Now(context) + platform::TimeSpan::FromDays(1);
}

void QuestsPlayerData::ResetStreak() {
  _questStreakCount = 0;
  _questStreakResetTimeUtc.reset();
}

// Quests from a damaged save may have no id or be missing completely.
void QuestsPlayerData::NameQuestsAsListed() {
  // The key counts as the true id. Claim writes back under the quest's own Id, so if that
  // differed, the claimable quest would stay under its key and could be claimed again.
  for (const auto& [id, quest] : _assignedQuests) {
    if (quest) {
      quest->Id = id;
    } else {
      _assignedQuests.Remove(id);
    }
  }
}

void BaseQuestState::Describe(platform::Description<BaseQuestState>& type) {
  // No name is given here, unlike in the derived types, which take in these members through Base.
  type.Member<&BaseQuestState::Id>("Id")
      .Member<&BaseQuestState::Target>("Target")
      .Member<&BaseQuestState::DifficultyType>("DifficultyType");
}

void PlaceholderQuestState::Describe(platform::Description<PlaceholderQuestState>& type) {
  type.Named("Varnhold.Core.Data.Game.Meta.Data.QuestsStates.PlaceholderQuestState", "Varnhold.Core.Data")
      .Base<BaseQuestState>();
}

void ActiveQuestState::Describe(platform::Description<ActiveQuestState>& type) {
  type.Named("Varnhold.Core.Data.Game.Meta.Data.QuestsStates.ActiveQuestState", "Varnhold.Core.Data")
      .Base<BaseQuestState>()
      .Member<&ActiveQuestState::CurrentProgress>("CurrentProgress")
      .Member<&ActiveQuestState::LastThresholdNotified>("LastThresholdNotified");
}

void ClaimableQuestState::Describe(platform::Description<ClaimableQuestState>& type) {
  type.Named("Varnhold.Core.Data.Game.Meta.Data.QuestsStates.ClaimableQuestState", "Varnhold.Core.Data")
      .Base<BaseQuestState>()
      .Member<&ClaimableQuestState::CompletionTime>("CompletionTime");
}

void ClaimedQuestState::Describe(platform::Description<ClaimedQuestState>& type) {
  type.Named("Varnhold.Core.Data.Game.Meta.Data.QuestsStates.ClaimedQuestState", "Varnhold.Core.Data")
      .Base<BaseQuestState>()
      .Member<&ClaimedQuestState::CompletionTime>("CompletionTime");
}

void QuestsPlayerData::Describe(platform::Description<QuestsPlayerData>& type) {
  type.Named("Varnhold.Core.Data.Game.Meta.Data.QuestsPlayerData", "Varnhold.Core.Data")
      .Member<&QuestsPlayerData::_assignedQuests>("_assignedQuests")
      .Member<&QuestsPlayerData::_accumulatedTrackPoints>("_accumulatedTrackPoints")
      .Member<&QuestsPlayerData::_tracksCompleted>("_tracksCompleted")
      .Member<&QuestsPlayerData::_questStreakCount>("_questStreakCount")
      .Member<&QuestsPlayerData::_questStreakResetTimeUtc>("_questStreakResetTimeUtc")
      .CompletedBy<&QuestsPlayerData::NameQuestsAsListed>();
}

}  // namespace engine
