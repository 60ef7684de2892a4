#pragma once

#include "engine/contracts/signals.h"
#include "engine/foundations/signals.h"

namespace engine {

// Ends a tournament run as won when the required stages are completed. Other runs continue without end.
class TournamentController final : public Receives<CompletedRequiredStagesSignal> {
 public:
  void OnSignalReceived(const CompletedRequiredStagesSignal& signal) override;
};

}  // namespace engine
