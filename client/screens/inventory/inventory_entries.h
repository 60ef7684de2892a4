// The run's belongings as the inventory lists them.
#pragma once

#include <vector>

#include "client/ui/tiles/tile_model.h"
#include "engine/model/entity/instance_id.h"

namespace engine {
struct InventoryDTO;
}

namespace client {

class DescriptionParser;
class SpinContext;

// Symbols that are alike in kind, counter, booster and upgrade. The tile shows the first of them.
struct SymbolStack {
  EntityUIOptionModel Tile;
  std::vector<engine::InstanceId> Symbols;
};

// The commonest and cheapest come first, and before them a stack without symbols for the cells left free.
std::vector<SymbolStack> GetSymbolStacks(const engine::InventoryDTO& inventory, std::int32_t freeCells,
                                         const SpinContext& spinContext,
                                         const VarnholdResourceProvider& resourceProvider,
                                         const engine::GameContextProvider& gameContextProvider);

// To whom the run owes most coins. A glance finds them wherever they stand.
void MarkBestPayers(std::vector<EntityUIOptionModel>& tiles);

std::vector<EntityUIOptionModel> GetActiveRelics(const engine::InventoryDTO& inventory, const SpinContext& spinContext);

// "Heron: …", for a place that has no room for its card.
std::string NameWithDescription(const EntityUIOptionModel& tile, DescriptionParser& parser);
// "Heron+: Worth 3 ⬆ 6. …", of a symbol that an upgrade or a booster would turn into that outcome.
std::string WhatItBecomes(const EntityUIOptionModel& tile, const EntityUIOptionModel& outcome,
                          const engine::GameContextProvider& gameContextProvider, DescriptionParser& parser);

}  // namespace client
