// Who has left the run in its last spin, has come or has become somebody else: what is easily overlooked in the bustle.
#pragma once

#include <string>
#include <vector>

#include "platform/core/ref.h"

namespace client {

class SpinContext;
class SymbolInstance;

struct SpinNews {
  std::string Text;
  std::string Picture;
  platform::Ref<const SymbolInstance> Newcomer = {};  // if it is about one
};

// The most important last.
std::vector<SpinNews> NewsOfSpin(const SpinContext& run);

}  // namespace client
