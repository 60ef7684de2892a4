#pragma once

#include <cstdint>
#include <string>

#include "client/run/stage/spin_news.h"
#include "platform/async/task.h"

namespace engine {
class GameContextProvider;
}

namespace client {

class Appraiser;
class VarnholdResourceProvider;

struct LostStage {
  std::int64_t Missing = 0;    // to its toll
  std::int64_t IdleMarks = 0;  // which would have bought an upgrade at the last stall
  std::int32_t SkippedPicks = 0;
  client::Sacrifice Sacrifice;
};

// One piece of advice, in the markup of descriptions: about what has cost the stage most, or else about what was never
// spent. Empty where nobody knows any.
platform::Task<std::string> LessonOfDefeat(LostStage stage, const engine::GameContextProvider& contexts,
                                           const VarnholdResourceProvider& resources, Appraiser& appraiser);

}  // namespace client
