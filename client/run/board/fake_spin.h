// Fills a rebuilt board with some of the run's symbols, until the next real spin.
#pragma once

#include <vector>

#include "platform/core/ref.h"

namespace engine {
struct InGameEntityDTO;
}

namespace client {

class GameDataController;
class SlotItemsController;
class VarnholdResourceProvider;
struct SlotSpinResult;

class FakeSlotSpinResultCreator final {
 public:
  struct Needs {
    GameDataController& GameData;
    const VarnholdResourceProvider& Resources;
    SlotItemsController& SlotItems;
  };

  using Entities = std::vector<platform::Ref<engine::InGameEntityDTO>>;

  static constexpr int MinNonEmptySymbols = 5;

  explicit FakeSlotSpinResultCreator(const Needs& needs) : _needs(needs) {}

  // Removes the views of all other symbols.
  platform::Ref<SlotSpinResult> GenerateFakeSpinResult();
  // Returns one entry for each cell, absent if the cell stays empty.
  static Entities PickSlots(const Entities& inventory, int cells);

 private:
  const Needs _needs;
};

}  // namespace client
