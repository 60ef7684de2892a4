#pragma once

#include <cstdint>
#include <optional>

namespace engine {
class GameContextProvider;
}

namespace client {

class IBaseEntityAsset;

// That of a new one. Empty where only a spin can tell.
std::optional<std::int32_t> WorthBeforeSpin(const engine::GameContextProvider& context, const IBaseEntityAsset& asset,
                                            bool isUpgraded);

}  // namespace client
