#pragma once

#include <cstdint>
#include <optional>

#include "engine/api/forecast.h"
#include "platform/core/guid.h"

namespace engine {
class GameContextProvider;
}

namespace client {

class IBaseEntityAsset;

// What a symbol will be worth by itself in the next spin, and nothing where only that can tell. Without a count it is a
// new one.
std::optional<engine::Worth> WorthBeforeSpin(const engine::GameContextProvider& context, const IBaseEntityAsset& asset,
                                             bool isUpgraded, std::optional<std::int32_t> count = {},
                                             std::optional<platform::Guid> boosterId = {});

// What the whole board would earn more in the next spin, on average, if the run under way had one more of it. Nothing
// in the scripted runs, which speak only of what is certain.
std::optional<std::int64_t> GainBeforeSpin(const engine::GameContextProvider& contexts, const IBaseEntityAsset& asset,
                                           bool isUpgraded, std::optional<platform::Guid> boosterId);

}  // namespace client
