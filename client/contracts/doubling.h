#pragma once

#include <optional>

#include "client/contracts/grants.h"
#include "engine/model/enumerations/reward_types.h"
#include "platform/core/guid.h"
#include "platform/core/ordered_map.h"

namespace client {

// Currencies that the player may have once more, for watching an advert.
struct Doubling {
  client::Grant Grant;
  platform::OrderedMap<engine::MetaGameResourceType, std::int64_t> Currencies;
  // Its notification. The save remembers that it has been doubled, since the player may have it on another device.
  std::optional<platform::Guid> LevelUp = {};
};

}  // namespace client
