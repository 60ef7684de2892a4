/*
 * Uses the end time in the player's save to decide whether a booster counts. A received command
 * clears an end that is surely over, a new run copies the configured multiplier into its session
 * data, and a request for experience details gets an entry with the multiplier and the end time.
 */
#include "engine/meta/rewards/reward_booster.h"

#include "engine/config/game_config.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/rewards/reward_booster.h"
#include "engine/dto/xp_details_dto.h"
#include "engine/foundations/time_utils.h"
#include "engine/model/player/player.h"
#include "engine/model/run/game.h"

namespace engine {

namespace {

// A stored end time alone doesn't prove an active booster. It is cleared only when a command
// arrives, so it may already have passed.
bool HasBooster(const Player& player, const ITimeUtils& time) {
  const auto& until = player.BoostersData.HasInGameRewardBoosterUntil;
  return until && *until >= time.GetCurrentUtcDateTime();
}

float BoosterMultiplier(const GameMetadataController& content) {
  return static_cast<float>(content.GameConfig().InGameBoosterConfig->Multiplier);
}

}  // namespace

void RewardBoosterController::OnSignalReceived(const CommandReceivedSignal& signal) {
  auto& until = signal.Context.Player()->BoostersData.HasInGameRewardBoosterUntil;
  if (until && _time.IsSurelyOver(*until)) until.reset();
}

void RewardBoosterController::OnSignalReceived(const NewGameStartedSignal& signal) {
  if (!HasBooster(*signal.Context.Player(), _time)) return;
  signal.Context.Game()->GameSessionData.RewardsMultiplier = BoosterMultiplier(_content);
}

platform::Ref<MultiplicativeXpDetailsDTO> InGameResourceGainBoosterService::Handle(
    const CollectXpMultiplierDetailsDtoRequest& request) {
  // This check also guarantees that the end time is set, which the dereference below needs.
  if (!HasBooster(request.Player, _time)) return nullptr;
  return platform::Make<XpBoosterRewardXpDetailsDTO>(BoosterMultiplier(_content),
                                                     *request.Player.BoostersData.HasInGameRewardBoosterUntil);
}

}  // namespace engine
