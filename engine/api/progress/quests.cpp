// The rewards of quests and achievements. Their progress is counted in engine/meta/quests.
#include <fmt/format.h>

#include "engine/api/command_utils.h"
#include "engine/config/game_config.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/progress/achievements.h"
#include "engine/config/progress/quests_config.h"
#include "engine/meta/quests/quest_service.h"
#include "engine/model/player/player.h"

namespace engine {

using platform::Make;
using platform::Ref;

namespace {

Ref<ClaimQuestRewardTrackResponse> TryClaimQuestRewards(IGameContainer& container, Player& player,
                                                        const ClaimQuestRewardTrackRequest&) {
  auto& debug = container.GetInstance<IDebug>();
  if (!player.QuestsData) return Refusal<ClaimQuestRewardTrackResponse>(debug, "[RewardTrack] quests are null");

  const GameContext context = ContextOfLastRun(container, player);
  const QuestsConfig& config = *container.GetInstance<GameMetadataController>().GameConfig().QuestsConfig;
  const auto response = Make<ClaimQuestRewardTrackResponse>();
  // The earned rewards are put into one list, so that they can be given in one step below. They
  // become concrete here, before the quests are refreshed, so new quests don't affect them.
  for (const auto& earned : player.QuestsData->Claim(context, config)) {
    std::ranges::move(earned->CreateConcreteRewards(context), std::back_inserter(response->Rewards));
  }
  // Errors are caught, because the player must get the rewards even if a slot cannot be filled again.
  try {
    // Must come after Claim, so that the slots of claimed quests can be filled again.
    container.GetInstance<QuestService>().TryRefreshQuests(player);
  } catch (const std::exception& failure) {
    debug.Log(failure);
  }
  container.GetInstance<IRewardLogicController>().GiveRewardsToPlayer(context, response->Rewards,
                                                                      /*shouldMultiply=*/false);
  return response;
}

Ref<SetQuestStreakResponse> SetQuestStreak(IGameContainer& container, Player& player,
                                           const SetQuestStreakRequest& request) {
  // A request without ShouldReset extends the streak. A player without quest data gets a normal
  // answer, and nothing changes.
  if (player.QuestsData && request.ShouldReset) {
    player.QuestsData->ResetStreak();
  } else if (player.QuestsData) {
    player.QuestsData->ExtendStreakTime(ContextOfLastRun(container, player));
  }
  return Make<SetQuestStreakResponse>();
}

Ref<ClaimAchievementRewardResponse> TryClaimAchievementRewards(IGameContainer& container, Player& player,
                                                               const ClaimAchievementRewardRequest& request) {
  // Logs the reason and builds the refusal for the checks below. The player's data is changed only
  // after all of them have passed.
  const auto refuse = [&container](std::string_view what) {
    return Refusal<ClaimAchievementRewardResponse>(container.GetInstance<IDebug>(),
                                                   fmt::format("[Achievements] Tried To claim reward for {}.", what));
  };
  const auto& content = container.GetInstance<GameMetadataController>();
  const platform::Guid& id = request.AchievementId;
  if (!player.Achievements) return refuse("player without achievements");
  const AchievementProgressPlayerData* const progress = player.Achievements->GetAllAchievements().Find(id);
  // With CurrentLevel 3, an UnclaimedLevel of 2 means that one level is waiting, and 3 means that
  // nothing is left to claim. An achievement without progress is refused in the same way.
  if (!progress || progress->UnclaimedLevel >= progress->CurrentLevel) return refuse("already claimed achievement");
  // Tests the level that would be paid now, not the level that the player has reached.
  if (content.GameConfig().AchievementsConfig->DidReachMaxLevel(progress->UnclaimedLevel)) {
    return refuse("already maxed out achievement");
  }
  const auto achievement = content.GetAchievementById(id);
  // The player's data may hold an achievement that content no longer has.
  if (!achievement) return refuse("non existing achievement id: " + id.ToString());

  // Takes the old value as the level to pay and saves the next one, so each claim pays one level.
  // With UnclaimedLevel 1 and CurrentLevel 3, the first claim pays level 1, the second pays level
  // 2, and the third is refused. The entry is fetched again because progress points to const data.
  const std::int32_t level = player.Achievements->GetAchievementProgressData(id).UnclaimedLevel++;
  const auto response = Make<ClaimAchievementRewardResponse>();
  response->Rewards =
      DrawAndGive(ContextOfLastRun(container, player), *achievement->Rewards.at(level), /*shouldMultiply=*/false);
  return response;
}

}  // namespace

Reply<ClaimQuestRewardTrackResponse> GameApi::ClaimQuestTrackReward(ClaimQuestRewardTrackRequest request) {
  return NonGameCommandWrapper(_gameContainer, request, TryClaimQuestRewards);
}

Reply<SetQuestStreakResponse> GameApi::ClientTrustSetQuestStreak(SetQuestStreakRequest request) {
  return NonGameCommandWrapper(_gameContainer, request, SetQuestStreak);
}

Reply<ClaimAchievementRewardResponse> GameApi::ClaimAchievementReward(ClaimAchievementRewardRequest request) {
  return NonGameCommandWrapper(_gameContainer, request, TryClaimAchievementRewards);
}

}  // namespace engine
