// Rewards that can be claimed only once: for a stage that a hero has completed, and for playing again a certain number
// of days later.
#include <fmt/format.h>

#include "engine/api/command_utils.h"
#include "engine/config/game_config.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/progress/daily_returns.h"
#include "engine/config/worlds/hero_metadata.h"
#include "engine/config/worlds/world.h"
#include "engine/foundations/time_utils.h"
#include "engine/meta/progress/player_xp_service.h"
#include "engine/model/player/player.h"

namespace engine {

using platform::Make;
using platform::Ref;

namespace {

// A hero in a later world has completed all stages of this one.
bool HasCompleted(const PlayerHeroData& hero, std::int32_t worldIndex, std::int32_t stageNumber) {
  // Pairs are compared by world first and by stage second. For a hero at world 2, stage 5, both
  // (1, 30) and (2, 5) are completed, but (2, 6) isn't. A missing stage counts as 0, so then no
  // stage of that world from 1 up is completed.
  return std::pair(worldIndex, stageNumber) <=
         std::pair(hero.LastUnlockedWorldIndex, hero.LastUnlockedStage.value_or(0));
}

Ref<ClaimStageMilestoneTrackResponse> PayStageMilestone(IGameContainer& container, Player& player,
                                                        const ClaimStageMilestoneTrackRequest& request) {
  using Response = ClaimStageMilestoneTrackResponse;
  auto& debug = container.GetInstance<IDebug>();
  const auto& content = container.GetInstance<GameMetadataController>();
  GameProgress& progress = player.Progress;
  const std::string heroName = platform::ToString(request.HeroType);

  const auto hero = content.GetHeroByType(request.HeroType);
  // A null hero also ends as an empty world id, so the one check below covers both cases, and hero
  // can be used after it.
  const auto worldId = hero ? hero->TryGetWorldIdByIndex(request.WordIndex) : std::nullopt;
  if (!worldId) {
    return Refusal<Response>(debug,
                             fmt::format("Can't find world for hero {} at index {}", heroName, request.WordIndex));
  }
  if (!HasCompleted(progress.HeroCatalog.GetHeroDataByType(request.HeroType), request.WordIndex, request.StageNumber)) {
    return Refusal<Response>(debug, "tried to claim a stage milestone yet unlocked");
  }
  if (!hero->IsUnlocked(player)) return Refusal<Response>(debug, "tried to claim a stage milestone for locked hero");
  // Only certain stages have a milestone. Find gives null for the others.
  const auto* const found =
      content.GetWorldById(*worldId)->StageCompletedNumberToMilestoneReward.Find(request.StageNumber);
  if (!found) {
    return Refusal<Response>(
        debug, fmt::format("Can't find stage milestone for  hero {} at stage {}", heroName, request.StageNumber));
  }
  const StageMilestoneMetadata& milestone = **found;

  // Claimed experience is recorded separately, because a login gives missing experience without the other rewards.
  const GameContext context = ContextOfLastRun(container, player);
  const auto response = Make<Response>();
  // Add returns true only for an id that wasn't there yet. If a login has already given the
  // experience, this part is skipped and the rewards below can still be paid.
  if (progress.ClaimedStageXpMilestones.Add(milestone.Id)) {
    response->XpGained = milestone.XpAmount;
    container.GetInstance<PlayerXpService>().GiveXp(context, milestone.XpAmount);
  }
  // Tests and records the claim in one step, before the rewards are drawn, so a repeated request
  // isn't paid twice.
  if (!progress.ClaimedStageMilestones.Add(milestone.Id)) {
    return Refusal<Response>(debug, "tried to claim an already claimed milestone");
  }
  // A milestone may have no rewards besides its experience. The response's list of rewards then
  // stays empty.
  if (milestone.Rewards) response->Rewards = DrawAndGive(context, *milestone.Rewards, /*shouldMultiply=*/true);
  return response;
}

Ref<ClaimRetentionMilestoneResponse> PayRetentionMilestone(IGameContainer& container, Player& player,
                                                           const ClaimRetentionMilestoneRequest& request) {
  using Response = ClaimRetentionMilestoneResponse;
  auto& debug = container.GetInstance<IDebug>();
  auto& retention = player.RetentionMilestonesData;
  // Without this data there is no activation time to count from.
  if (!retention) return Refusal<Response>(debug, "Player  login milestones is null ,probably means it's locked");
  if (retention->ClaimedRewards.Contains(request.MilestoneId)) {
    return Refusal<Response>(debug, "Player tired to claim already claimed milestone");
  }
  const auto& config = *container.GetInstance<GameMetadataController>().GameConfig().RetentionMilestonesConfig;
  const RetentionMilestoneRewardConfig* const milestone = config.Milestones.Find(request.MilestoneId);
  if (!milestone) return Refusal<Response>(debug, "Player tried to claim non existing milestone");
  const platform::DateTime now = container.GetInstance<ITimeUtils>().GetCurrentUtcDateTime();
  // Measures the time since activation, not the number of logins. If the milestones were activated
  // on Monday at 18:00, 47 hours have passed on Wednesday at 17:00, so a milestone of 2 days is
  // still refused. An hour later it can be claimed.
  if ((now - retention->ActivatedAtUtc).Days() < milestone->RequiredLoginDays) {
    return Refusal<Response>(debug, "Player tried to claim milestone too early");
  }

  const auto response = Make<Response>();
  response->Rewards = DrawAndGive(ContextOfLastRun(container, player), *milestone->Reward, /*shouldMultiply=*/true);
  // Recorded after the reward is given, so if drawing it throws, the milestone can still be
  // claimed.
  retention->ClaimedRewards.Add(request.MilestoneId);
  return response;
}

}  // namespace

// Asks the wrapper to sync remotely, which the claims of daily rewards and quests don't do.
Reply<ClaimStageMilestoneTrackResponse> GameApi::ClaimStageMilestone(ClaimStageMilestoneTrackRequest request) {
  return NonGameCommandWrapper(_gameContainer, request, PayStageMilestone, SyncRemotely::Yes);
}

Reply<ClaimRetentionMilestoneResponse> GameApi::ClaimRetentionMilestone(ClaimRetentionMilestoneRequest request) {
  return NonGameCommandWrapper(_gameContainer, request, PayRetentionMilestone, SyncRemotely::Yes);
}

}  // namespace engine
