#pragma once

#include <cstdint>

#include "platform/core/guid.h"
#include "platform/core/ordered_map.h"

namespace engine {
class WorldMetadata;
}

namespace client {

// The symbols that are in the run during that stage only, with the number of each. Stages are counted from 0. Any index
// is allowed.
platform::OrderedMap<platform::Guid, std::int32_t> GetCurses(const engine::WorldMetadata& world,
                                                             std::int64_t stageIndex);

}  // namespace client
