// The contents of the satchel, as tiles.
#pragma once

#include <vector>

#include "client/ui/tiles/tile_model.h"

namespace engine {
struct InventoryDTO;
}

namespace client {

class GameDataController;
class SpinContext;

// Symbols of the same kind with equal counters, boosters and upgrades share one tile. The most common and cheapest come
// first. If there are empty places, their tile comes before all others.
std::vector<EntityUIOptionModel> GetSymbolStacks(const GameDataController& game, const SpinContext& spinContext,
                                                 const VarnholdResourceProvider& resourceProvider,
                                                 const engine::GameContextProvider& gameContextProvider,
                                                 bool onlyRemovable);

std::vector<EntityUIOptionModel> GetActiveRelics(const engine::InventoryDTO& inventory, const SpinContext& spinContext);

}  // namespace client
