// Keeps the player's lifetime statistics, and the gains of the run by entity and by group. It is the last of the
// services between runs to hear a signal, so the others still see the numbers from before it.
#pragma once

#include "engine/contracts/signals.h"
#include "engine/foundations/signals.h"

namespace engine {

class GameMetadataController;

class StatisticsTrackerController final
    : public Receives<NewGameStartedSignal, SpinEndedSignal, EntityPickedSignal, EntityRemovedSignal,
                      RerolledPickerSignal, GameOverSignal, ChestOpenedSignal, QuestCompletedSignal> {
 public:
  explicit StatisticsTrackerController(const GameMetadataController& content) : _content(content) {}

  void OnSignalReceived(const NewGameStartedSignal& signal) override;
  void OnSignalReceived(const SpinEndedSignal& signal) override;
  void OnSignalReceived(const EntityPickedSignal& signal) override;
  void OnSignalReceived(const EntityRemovedSignal& signal) override;
  void OnSignalReceived(const RerolledPickerSignal& signal) override;
  void OnSignalReceived(const GameOverSignal& signal) override;
  void OnSignalReceived(const ChestOpenedSignal& signal) override;
  void OnSignalReceived(const QuestCompletedSignal& signal) override;

 private:
  const GameMetadataController& _content;
};

}  // namespace engine
