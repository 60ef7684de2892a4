// Adds the time between two requests to the hero and the mode of the player's current run. Time without a run is added
// to the next run.
#pragma once

#include "engine/contracts/signals.h"
#include "engine/foundations/monotonic_clock.h"
#include "engine/foundations/signals.h"

namespace engine {

class GameMetadataController;
class IGameDataAccess;

class PlayTImeTrackerService final : public Receives<CommandReceivedSignal> {
 public:
  PlayTImeTrackerService(IGameDataAccess& store, const GameMetadataController& content, const IMonotonicClock& clock)
      : _store(store), _content(content), _clock(clock), _creditedUntil(clock.Elapsed()) {}

  void OnSignalReceived(const CommandReceivedSignal& signal) override;

 private:
  IGameDataAccess& _store;
  const GameMetadataController& _content;
  const IMonotonicClock& _clock;
  platform::TimeSpan _creditedUntil;
};

}  // namespace engine
