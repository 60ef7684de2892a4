/*
 * Applies progress to quests and achievements and handles reaching a target. For both kinds
 * FindTrackers collects what can still progress, and the Try methods change one entry by its id. A
 * quest that reaches its target becomes claimable and is announced with a notification and a
 * signal. An achievement instead gains a level, starts again from 0 and causes only a
 * notification.
 */
#include "engine/meta/quests/progress_updates.h"

#include <fmt/format.h>

#include <cmath>

#include "engine/config/game_config.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/progress/achievements.h"
#include "engine/config/progress/daily_quests.h"
#include "engine/config/progress/quests_config.h"
#include "engine/contracts/notifications.h"
#include "engine/contracts/signals.h"
#include "engine/foundations/debug.h"
#include "engine/foundations/math_utils.h"
#include "engine/foundations/signals.h"
#include "engine/model/notifications/progress.h"
#include "engine/model/player/player.h"
#include "engine/model/run/game.h"

namespace engine {

using platform::Guid;
using platform::Make;

// ---- Quests

void QuestProgressTrackerUpdateService::TrySetProgress(const IGameContext& context, const Guid& id,
                                                       std::int64_t toSet) {
  if (const auto quest = FindActiveQuest(context, id, "set")) SetProgress(context, *quest, toSet);
}

void QuestProgressTrackerUpdateService::TryIncrementProgress(const IGameContext& context, const Guid& id,
                                                             std::int64_t toIncrement) {
  if (!context.Player()->QuestsData) {
    return _debug.Log("failed to progress  quest, quest data is null", DebugMessageType::Error);
  }
  const auto quest = FindActiveQuest(context, id, "increment");
  if (!quest) return;
  SetProgress(context, *quest, SafeLongAddition(quest->CurrentProgress, toIncrement));
  // SetProgress limits the value to the target, so a lower value means the quest isn't finished. A
  // finished one has its own notification already and needs no threshold.
  if (quest->CurrentProgress < quest->Target) AnnounceThreshold(*quest);
}

void QuestProgressTrackerUpdateService::TrySetProgressIfHigher(const IGameContext& context, const Guid& id,
                                                               std::int64_t toSet) {
  const auto quest = FindActiveQuest(context, id, "set if higher");
  if (quest && toSet > quest->CurrentProgress) SetProgress(context, *quest, toSet);
}

auto QuestProgressTrackerUpdateService::FindTrackers(const IGameContext& context, AsTracker asTracker) const
    -> std::vector<Tracker> {
  const auto& quests = context.Player()->QuestsData;
  if (!quests) return {};

  std::vector<Tracker> trackers;
  for (const auto& state : quests->GetAllActiveQuests()) {
    const auto quest = _content.GetQuestById(state->Id);
    if (!quest) continue;
    const auto& hero = quest->HeroTypeForQuest;
    // A quest bound to a hero counts only in a run with that hero, and not at all between runs.
    if (hero && !(context.Game() && context.Game()->InGameHeroType == *hero)) continue;
    // A null here means that the quest counts something else.
    if (const auto* const data = asTracker(*quest)) trackers.push_back({quest->Id, *data});
  }
  return trackers;
}

platform::Ref<ActiveQuestState> QuestProgressTrackerUpdateService::FindActiveQuest(const IGameContext& context,
                                                                                   const Guid& id,
                                                                                   std::string_view operation) {
  const auto& quests = context.Player()->QuestsData;
  if (!quests) {
    _debug.Log("failed to progress quest, quest data is null", DebugMessageType::Error);
    return nullptr;
  }
  // The result is null if the quest is in another state, for example already claimable, so a
  // finished quest can't be progressed again.
  auto quest = quests->GetQuestStateById(id).As<ActiveQuestState>();
  if (!quest) {
    _debug.Log(fmt::format("Attempted to {} progress for quest which isn't active!", operation),
               DebugMessageType::Error);
  }
  return quest;
}

void QuestProgressTrackerUpdateService::SetProgress(const IGameContext& context, ActiveQuestState& quest,
                                                    std::int64_t progress) {
  // With a target of 10, 12 is stored as 10 and -3 as 0.
  quest.CurrentProgress = Clamp(progress, 0, quest.Target);
  if (quest.CurrentProgress < quest.Target) return;

  // The state must change before the signal goes out, because the service that counts completed
  // quests reads the claimable ones while it handles the signal.
  context.Player()->QuestsData->ChangeQuestStateToClaimAble(quest, _time, _debug);
  _notifications.Add(Make<QuestCompletedNotification>(quest.Id));
  _signals.SendSignal(QuestCompletedSignal{context, quest.Id});
}

// Announces only the highest threshold passed: with a target of 10, thresholds 0.25 and 0.5 need 3
// and 5, so a jump from 2 to 6 causes one notification, for 0.5. The order of the configured
// thresholds doesn't matter.
void QuestProgressTrackerUpdateService::AnnounceThreshold(ActiveQuestState& quest) {
  float highest = 0;
  for (const float threshold : _content.GameConfig().QuestsConfig->NotificationNormalizedThresholds) {
    const float needed = std::ceil(static_cast<float>(quest.Target) * threshold);
    if (static_cast<double>(quest.CurrentProgress) >= needed) highest = std::max(highest, threshold);
  }
  // The last announced threshold is stored, so later steps below the next one stay silent.
  if (highest <= quest.LastThresholdNotified) return;
  quest.LastThresholdNotified = highest;
  _notifications.Add(Make<QuestProgressNotification>(quest.Id, highest));
}

// ---- Achievements

namespace {

// Throws if the player has no achievements yet, so callers depend on FindTrackers, which returns
// nothing in that case.
AchievementProgressPlayerData& AchievementOf(const IGameContext& context, const Guid& id) {
  return context.Player()->Achievements.value().GetAchievementProgressData(id);
}

}  // namespace

void AchievementsProgressTrackerUpdateService::TrySetProgress(const IGameContext& context, const Guid& id,
                                                              std::int64_t toSet) {
  const BaseAchievementMetadata& metadata = *_content.GetAchievementById(id);
  AchievementProgressPlayerData& achievement = AchievementOf(context, id);
  achievement.CurrentProgress = std::max<std::int64_t>(toSet, 0);
  // The target belongs to the level before the increment below. At most one level is gained per
  // call, and the surplus is dropped: at 8 of 10, adding 5 gives the next level with progress 0.
  if (achievement.CurrentProgress < metadata.GetTarget(achievement.CurrentLevel)) return;

  achievement.CurrentProgress = 0;
  ++achievement.CurrentLevel;
  _notifications.Add(Make<AchievementCompletedNotification>(id));
}

void AchievementsProgressTrackerUpdateService::TryIncrementProgress(const IGameContext& context, const Guid& id,
                                                                    std::int64_t toIncrement) {
  TrySetProgress(context, id, SafeLongAddition(AchievementOf(context, id).CurrentProgress, toIncrement));
}

void AchievementsProgressTrackerUpdateService::TrySetProgressIfHigher(const IGameContext& context, const Guid& id,
                                                                      std::int64_t toSet) {
  if (toSet > AchievementOf(context, id).CurrentProgress) TrySetProgress(context, id, toSet);
}

auto AchievementsProgressTrackerUpdateService::FindTrackers(const IGameContext& context, AsTracker asTracker) const
    -> std::vector<Tracker> {
  if (!context.Player()->Achievements) return {};

  const AchievementsConfig& config = *_content.GameConfig().AchievementsConfig;
  std::vector<Tracker> trackers;
  for (const auto& [id, achievement] : _content.Achievements()) {
    const auto* const data = asTracker(*achievement);
    // An achievement at its highest level is left out here, since the methods above don't check
    // for it.
    if (data && !config.DidReachMaxLevel(AchievementOf(context, id).CurrentLevel)) trackers.push_back({id, *data});
  }
  return trackers;
}

}  // namespace engine
