// Stops chains in which listeners keep triggering each other. A chain is cut when it gets deeper than any real one, and
// none of its other branches are continued.
#pragma once

#include "platform/core/function_ref.h"

namespace engine {

class ChainLimit {
 public:
  // Throws when a reaction would go too deep. After that it ignores all reactions until the chain has ended.
  void Run(platform::FunctionRef<void()> reaction);

 private:
  int _depth = 0;
  bool _isCut = false;
};

}  // namespace engine
