/*
 * Keeps the player's counts of spins, stages and games up to date, and gives the loot goblin a
 * chance to join each new stage.
 */
#include "engine/logic/run/run_listeners.h"

#include "engine/logic/economy/loot_goblin_service.h"
#include "engine/model/player/player.h"

namespace engine {

// A spin counts once whatever its stake, because EndSpin sends a single signal for it.
void PlayerCooldownController::OnSignalReceived(const SpinEndedSignal& signal) {
  ++signal.Context.Player()->Cooldown.SpinCounter;
}

void PlayerCooldownController::OnSignalReceived(const StageCompletedSignal& signal) {
  ++signal.Context.Player()->Cooldown.StageCounter;
}

void PlayerCooldownController::OnSignalReceived(const GameOverSignal& signal) {
  ++signal.Context.Player()->Cooldown.GameCounter;
}

void SpecialEventsOrchestrationService::OnSignalReceived(const NewStageStartedSignal& signal) {
  _lootGoblinService.TryAddLootGoblin(signal.Context);
}

}  // namespace engine
