/*
 * Runs a reaction one level deeper, with at most 32 nested, and steps back even when it throws, so
 * that the next chain starts from zero.
 */
#include "engine/logic/systems/listeners/chain_limit.h"

#include "platform/core/exception.h"

namespace engine {

void ChainLimit::Run(platform::FunctionRef<void()> reaction) {
  constexpr int MaxDepth = 32;
  if (_depth == 0) _isCut = false;
  if (_isCut) return;
  if (_depth == MaxDepth) {
    _isCut = true;
    throw platform::Exception("Listeners keep setting one another off");
  }

  ++_depth;
  try {
    reaction();
  } catch (...) {
    --_depth;
    throw;
  }
  --_depth;
}

}  // namespace engine
