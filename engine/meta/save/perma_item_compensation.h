#pragma once

#include <cstdint>

#include "engine/model/player/relics.h"

namespace engine {

class RelicsUpgradeConfig;

// The gems that the items of an early save are worth, by today's prices of upgrades. An item that never existed is
// logged and worth nothing. Throws where content has no prices for an item's rarity.
std::int64_t GetGemCompensation(const platform::OrderedMap<platform::Guid, PlayerRelicData>& permaItemsData,
                                const RelicsUpgradeConfig& upgrades, IDebug& debug);

}  // namespace engine
