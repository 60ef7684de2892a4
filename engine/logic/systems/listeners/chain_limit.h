// What a listener does may be the very thing that it listens for. Such a chain is cut where it gets deeper than any
// real one, and all of its open branches with it.
#pragma once

#include "platform/core/function_ref.h"

namespace engine {

class ChainLimit {
 public:
  // Throws in place of the one reaction that goes too deep, and drops the others until the chain has ended.
  void Run(platform::FunctionRef<void()> reaction);

 private:
  int _depth = 0;
  bool _isCut = false;
};

}  // namespace engine
