// Small things that follow from the course of a run.
#pragma once

#include "engine/contracts/signals.h"
#include "engine/foundations/signals.h"

namespace engine {

class LootGoblinService;

// Keeps the counts that the player's cooldowns run against.
class PlayerCooldownController final : public Receives<SpinEndedSignal, StageCompletedSignal, GameOverSignal> {
 public:
  void OnSignalReceived(const SpinEndedSignal& signal) override;
  void OnSignalReceived(const StageCompletedSignal& signal) override;
  void OnSignalReceived(const GameOverSignal& signal) override;
};

// Gives whatever may visit a stage its chance, before items and modifiers hear that the stage has started.
class SpecialEventsOrchestrationService final : public Receives<NewStageStartedSignal> {
 public:
  explicit SpecialEventsOrchestrationService(LootGoblinService& lootGoblinService)
      : _lootGoblinService(lootGoblinService) {}

  void OnSignalReceived(const NewStageStartedSignal& signal) override;

 private:
  LootGoblinService& _lootGoblinService;
};

}  // namespace engine
