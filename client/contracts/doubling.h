#pragma once

#include "client/contracts/grants.h"
#include "engine/model/enumerations/reward_types.h"
#include "platform/core/ordered_map.h"

namespace client {

// Currencies that the player gets a second time for watching an advert.
struct Doubling {
  client::Grant Grant;
  platform::OrderedMap<engine::MetaGameResourceType, std::int64_t> Currencies;
};

}  // namespace client
