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
  using Entities = std::vector<platform::Ref<engine::InGameEntityDTO>>;

  static constexpr int MinNonEmptySymbols = 5;

  FakeSlotSpinResultCreator(GameDataController& gameData, const VarnholdResourceProvider& resourceProvider,
                            SlotItemsController& slotItemsController)
      : _gameData(gameData), _resourceProvider(resourceProvider), _slotItemsController(slotItemsController) {}

  // Removes the views of all other symbols.
  platform::Ref<SlotSpinResult> GenerateFakeSpinResult();
  // Returns one entry for each cell, absent if the cell stays empty.
  static Entities PickSlots(const Entities& inventory, int cells);

 private:
  GameDataController& _gameData;
  const VarnholdResourceProvider& _resourceProvider;
  SlotItemsController& _slotItemsController;
};

}  // namespace client
