// The run's belongings as the inventory lists them.
#pragma once

#include <vector>

#include "client/ui/tiles/tile_model.h"

namespace engine {
struct InventoryDTO;
}

namespace client {

class SpinContext;

// A tile for each stack of symbols that are alike in kind, counter, booster and upgrade, with the first as its
// instance. The commonest and cheapest come first, and before them one tile for all empty slots.
std::vector<EntityUIOptionModel> GetSymbolStacks(const engine::InventoryDTO& inventory, const SpinContext& spinContext,
                                                 const VarnholdResourceProvider& resourceProvider,
                                                 const engine::GameContextProvider& gameContextProvider,
                                                 bool onlyRemovable);

std::vector<EntityUIOptionModel> GetActiveRelics(const engine::InventoryDTO& inventory, const SpinContext& spinContext);

}  // namespace client
