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
  struct Needs {
    SlotItemsController& SlotItems;
    const TargetableProviderHolder& Targets;
    ScenesController& Scenes;
    SpinContext& Spin;
  };
  explicit SymbolBoostFlow(const Needs& needs) : _needs(needs) {}

  platform::Task<> ShowSymbolBoostAnimationOnBoardOrInventory(platform::Ref<const SymbolInstance> symbol,
                                                              platform::Guid boosterId) override;

 private:
  const Needs _needs;
};

}  // namespace client
