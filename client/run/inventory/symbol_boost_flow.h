// Shows how a symbol gets a booster, either on its cell or in the satchel.
#pragma once

#include "client/contracts/run/board_surroundings.h"
#include "platform/container/scope.h"

namespace client {

class ScenesController;
class SlotItemsController;
class SpinContext;
class TargetableProviderHolder;

class SymbolBoostFlow final : public platform::Scoped, public ISymbolBoostFlow {
 public:
  SymbolBoostFlow(SlotItemsController& slotItems, const TargetableProviderHolder& targets, ScenesController& scenes,
                  SpinContext& spinContext)
      : _slotItems(slotItems), _targets(targets), _scenes(scenes), _spinContext(spinContext) {}

  platform::Task<> ShowSymbolBoostAnimationOnBoardOrInventory(platform::Ref<const SymbolInstance> symbol,
                                                              platform::Guid boosterId) override;

 private:
  SlotItemsController& _slotItems;
  const TargetableProviderHolder& _targets;
  ScenesController& _scenes;
  SpinContext& _spinContext;
};

}  // namespace client
