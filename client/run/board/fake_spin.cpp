/*
 * Clears the old symbol views, draws a random entry for each cell and makes views only for the
 * cells that got a symbol.
 */
#include "client/run/board/fake_spin.h"

#include <algorithm>

#include "client/integration/mirrors/entity_instances.h"
#include "client/integration/mirrors/game_data.h"
#include "client/run/board/slot_items_controller.h"
#include "client/run/board/slot_spin_result.h"
#include "client/run/items/slot_item.h"
#include "engine/model/events/game_events.h"
#include "platform/core/random.h"

namespace client {

using namespace platform;

Ref<SlotSpinResult> FakeSlotSpinResultCreator::GenerateFakeSpinResult() {
  // Create logs an error for an id that still has a view, so the old ones go first.
  _needs.SlotItems.DespawnAll();
  const auto result = Make<SlotSpinResult>();
  result->Size = _needs.GameData.BoardSize().Value();
  for (const auto& entity : PickSlots(_needs.GameData.Inventory().Value().Symbols, result->Size.x * result->Size.y)) {
    result->SlotItems.emplace_back(entity ? &_needs.SlotItems.Create(SymbolInstance::Create(*entity, _needs.Resources))
                                          : nullptr);
  }
  return result;
}

auto FakeSlotSpinResultCreator::PickSlots(const Entities& inventory, int cells) -> Entities {
  Entities picked = inventory;
  const int empties = static_cast<int>(std::erase(picked, nullptr));
  const int symbols = static_cast<int>(picked.size());
  // Keeps at least MinNonEmptySymbols symbols in the draw, as far as symbols and cells allow. With
  // 20 cells, 8 symbols and 30 empties, 15 empties stay, so at least 5 of the 23 entries' symbols
  // are drawn.
  const int keptEmpties = std::max(0, std::min(empties, cells - std::min(symbols, MinNonEmptySymbols)));
  const int count = std::max(symbols + keptEmpties, cells);
  picked.resize(count);
  // A shuffle that stops after the entries that are kept.
  for (int index = 0; index < cells; ++index) std::swap(picked[index], picked[Random::Range(index, count)]);
  picked.resize(cells);
  return picked;
}

}  // namespace client
