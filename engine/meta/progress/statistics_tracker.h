// Updates the player's statistics over all runs, and the gains of the current run by entity and by group. Among the
// services between runs it receives signals last, so the others still see the old numbers.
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
