#pragma once

#include <cstdint>

#include "platform/core/guid.h"
#include "platform/core/ordered_map.h"

namespace engine {
class WorldMetadata;
}

namespace client {

// The symbols that join the run for that stage alone, and how many of each, in the order of their first appearance.
// Stages are counted from 0, and any index will do.
platform::OrderedMap<platform::Guid, std::int32_t> GetCurses(const engine::WorldMetadata& world,
                                                             std::int64_t stageIndex);

}  // namespace client
