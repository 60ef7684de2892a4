// Who has left the run in its last spin, has come or has become somebody else: what is easily overlooked in the bustle.
#pragma once

#include <string>
#include <vector>

namespace client {

class SpinContext;

struct SpinNews {
  std::string Text;
  std::string Picture;
};

// The most important last.
std::vector<SpinNews> NewsOfSpin(const SpinContext& run);

}  // namespace client
