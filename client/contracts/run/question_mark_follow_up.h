// A question mark's option may lead on to a choice of symbols, and its story then ends only after that.
#pragma once

#include "platform/async/task.h"

namespace client {

class InventoryTransitionCollector;

class IQuestionMarkFollowUp {
 public:
  virtual ~IQuestionMarkFollowUp() = default;
  // The story of the upgrades that end a stage, for which the engine asks no question.
  virtual platform::Task<> HandleStageEndSymbolUpgradeReplace() = 0;
  // Tells the end of the story with the symbols that have come and gone, if one is waiting to be told.
  virtual platform::Task<> TryHandleDelayQuestionMarkData(const InventoryTransitionCollector& transitions) = 0;
};

}  // namespace client
