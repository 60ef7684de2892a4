// Keeps the features of a run as far open as the player's progress allows: it sets their switches when a run begins,
// and whenever the player has got further, turns those on whose lockers have opened, with their gift of tokens.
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

  // Overrides what the run's modifiers have switched so far. Runs of events are left as they are.
  void OnSignalReceived(const NewGameStartedSignal& signal) override;
  void OnSignalReceived(const GameProgressUpdatedSignal& signal) override;

 private:
  bool IsUnlocked(FeatureType feature, const Player& player) const;
  void UnlockFeatureDuringGame(Game& game, FeatureType feature) const;

  const GameMetadataController& _metadataController;
  const ContentLockerHandler& _lockerHandler;
};

}  // namespace engine
