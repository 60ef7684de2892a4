// Switches the features of a run on or off to match the player's progress. It sets them all when a run begins. Whenever
// the player progresses, it switches on the features that have been unlocked since, and gives the tokens that come with
// them.
#pragma once

#include "engine/contracts/signals.h"
#include "engine/foundations/signals.h"
#include "engine/model/enumerations/run_types.h"

namespace engine {

class ContentLockerHandler;
class GameMetadataController;

class InGameFeaturesLockersController final : public Receives<NewGameStartedSignal, GameProgressUpdatedSignal> {
 public:
  InGameFeaturesLockersController(const GameMetadataController& metadataController,
                                  const ContentLockerHandler& lockerHandler)
      : _metadataController(metadataController), _lockerHandler(lockerHandler) {}

  // Overrides what the run's modifiers have switched so far. Runs of events are not changed.
  void OnSignalReceived(const NewGameStartedSignal& signal) override;
  void OnSignalReceived(const GameProgressUpdatedSignal& signal) override;

 private:
  bool IsUnlocked(FeatureType feature, const Player& player) const;
  void UnlockFeatureDuringGame(Game& game, FeatureType feature) const;

  const GameMetadataController& _metadataController;
  const ContentLockerHandler& _lockerHandler;
};

}  // namespace engine
