#pragma once

#include <cstdint>
#include <optional>

namespace engine {
class WorldMetadata;
}

namespace client {

// The first stage from that one on that ends at a stall, where one's marks can be spent. Absent where none is left.
std::optional<std::int32_t> NextStall(const engine::WorldMetadata& world, std::int32_t stageIndex);

}  // namespace client
