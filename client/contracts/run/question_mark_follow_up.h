// If a question mark's option lets the player choose symbols, the end of its story is told only after that choice.
#pragma once

#include "platform/async/task.h"

namespace client {

class InventoryTransitionCollector;

class IQuestionMarkFollowUp {
 public:
  virtual ~IQuestionMarkFollowUp() = default;
  // Tells the story of the symbol upgrades at a stage's end. The engine has no question mark for these.
  virtual platform::Task<> HandleStageEndSymbolUpgradeReplace() = 0;
  // If the end of a story is waiting, tells it together with the symbols that have joined and left the run.
  virtual platform::Task<> TryHandleDelayQuestionMarkData(const InventoryTransitionCollector& transitions) = 0;
};

}  // namespace client
