/*
 * Keeps a player's place in the list of daily rewards and pays the reward at that place. A handled
 * command creates the player's data once the feature is unlocked. A claim then checks the
 * cooldown, moves the place and the date forward, gives the reward and signals the claim.
 */
#include "engine/api/progress/daily_reward.h"

#include "engine/api/command_utils.h"
#include "engine/config/game_config.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/lockers/content_locker_handler.h"
#include "engine/config/progress/daily_returns.h"
#include "engine/foundations/time_utils.h"
#include "engine/model/player/player.h"

namespace engine {

platform::Ref<ClaimDailyRewardResponse> DailyRewardController::ClaimDailyReward(Player& player,
                                                                                const ClaimDailyRewardRequest&) {
  const DailyRewardMetadata& config = *_content.GameConfig().DailyRewardMetadata;
  // A cooldown of zero means that a reward can be claimed now.
  if (config.GetNextRewardCooldown(player.DailyRewardData, _time) != platform::TimeSpan()) {
    return Refusal<ClaimDailyRewardResponse>();
  }
  // Content may have shortened the list since the last claim.
  const std::size_t index = static_cast<std::size_t>(player.DailyRewardData->RewardIndex) % config.Rewards.size();
  // With 7 rewards, a claim at index 6 pays the last one and saves 0. A saved index of 8 from a
  // longer list pays index 1 and saves 2.
  player.DailyRewardData->RewardIndex = static_cast<std::int32_t>((index + 1) % config.Rewards.size());
  // Only the date is kept, so the hour of a claim doesn't delay the next one.
  player.DailyRewardData->LastRewardClaimedDateUtc = _time.GetCurrentUtcDateTime().Date();

  const GameContext context = ContextOfLastRun(_container, player);
  const auto response = platform::Make<ClaimDailyRewardResponse>();
  response->Result = ResponseResultType::OkSameInputState;
  response->RewardData = DrawAndGive(context, *config.Rewards[index], /*shouldMultiply=*/true);
  _container.GetInstance<GameSignalController>().SendSignal(DailyRewardClaimedSignal{context});
  return response;
}

void DailyRewardController::OnSignalReceived(const CommandHandledSignal& signal) {
  Player& player = *signal.Context.Player();
  // Data that exists must stay, because creating it again would lose the player's place in the
  // list.
  if (player.DailyRewardData) return;
  if (_lockers.IsUnlocked(_content.GameConfig().DailyRewardMetadata->ContentLocker, player)) {
    player.DailyRewardData.emplace();
  }
}

Reply<ClaimDailyRewardResponse> GameApi::ClaimDailyReward(ClaimDailyRewardRequest request) {
  return NonGameCommandWrapper(_gameContainer, request, &DailyRewardController::ClaimDailyReward);
}

}  // namespace engine
