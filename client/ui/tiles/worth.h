#pragma once

#include <cstdint>
#include <optional>

namespace engine {
class GameContextProvider;
}

namespace client {

class IBaseEntityAsset;

// An item's base worth. Absent if it is known only after a spin or only during a run.
std::optional<std::int32_t> WorthBeforeSpin(const engine::GameContextProvider& context, const IBaseEntityAsset& asset,
                                            bool isUpgraded);

}  // namespace client
