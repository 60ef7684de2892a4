// The run's belongings as the inventory lists them.
#pragma once

#include <vector>

#include "client/ui/tiles/tile_model.h"

namespace engine {
struct InventoryDTO;
}

namespace client {

class SpinContext;

// A tile for each kind of symbol, counter, booster and upgrade, which stands for all that are alike. The commonest and
// cheapest come first, and before them one for the empty places, if there are any.
std::vector<EntityUIOptionModel> GetSymbolStacks(const engine::InventoryDTO& inventory, const SpinContext& spinContext,
                                                 const VarnholdResourceProvider& resourceProvider,
                                                 const engine::GameContextProvider& gameContextProvider,
                                                 bool onlyRemovable);

std::vector<EntityUIOptionModel> GetActiveRelics(const engine::InventoryDTO& inventory, const SpinContext& spinContext);

}  // namespace client
