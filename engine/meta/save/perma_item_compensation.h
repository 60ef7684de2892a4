#pragma once

#include <cstdint>

#include "engine/model/player/relics.h"

namespace engine {

class RelicsUpgradeConfig;

// Returns the value in gems of the items in an early save, by today's prices of upgrades. An unknown item is logged and
// worth nothing. Throws if content has no prices for an item's rarity.
std::int64_t GetGemCompensation(const platform::OrderedMap<platform::Guid, PlayerRelicData>& permaItemsData,
                                const RelicsUpgradeConfig& upgrades, IDebug& debug);

}  // namespace engine
