// Who has left the run for good in the last spin, or has become somebody else: what is easily overlooked in its bustle.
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
