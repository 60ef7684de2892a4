// Small services that react to the course of a run.
#pragma once

#include "engine/contracts/signals.h"
#include "engine/foundations/signals.h"

namespace engine {

class LootGoblinService;

// Updates the counts on which the player's cooldowns depend.
class PlayerCooldownController final : public Receives<SpinEndedSignal, StageCompletedSignal, GameOverSignal> {
 public:
  void OnSignalReceived(const SpinEndedSignal& signal) override;
  void OnSignalReceived(const StageCompletedSignal& signal) override;
  void OnSignalReceived(const GameOverSignal& signal) override;
};

// Lets special visitors, such as the loot goblin, join a stage before items and modifiers are told that it has started.
class SpecialEventsOrchestrationService final : public Receives<NewStageStartedSignal> {
 public:
  explicit SpecialEventsOrchestrationService(LootGoblinService& lootGoblinService)
      : _lootGoblinService(lootGoblinService) {}

  void OnSignalReceived(const NewStageStartedSignal& signal) override;

 private:
  LootGoblinService& _lootGoblinService;
};

}  // namespace engine
