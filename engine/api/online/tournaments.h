#pragma once

#include "engine/contracts/signals.h"
#include "engine/foundations/signals.h"

namespace engine {

// A tournament's run is won with its required stages, where any other would go on endlessly.
class TournamentController final : public Receives<CompletedRequiredStagesSignal> {
 public:
  void OnSignalReceived(const CompletedRequiredStagesSignal& signal) override;
};

}  // namespace engine
