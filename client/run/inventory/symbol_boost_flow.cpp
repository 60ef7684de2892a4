/*
 * Plays the animation of a symbol that receives a booster. A symbol on the reels is hidden while
 * the animation runs from its cell, and then replaced in the spin context. Any other symbol is
 * animated from the satchel, and the spin context isn't touched here.
 */
#include "client/run/inventory/symbol_boost_flow.h"

#include "client/contracts/screens/boost_sequence.h"
#include "client/infra/content/assets/entity_assets.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/run/board/slot_items_controller.h"
#include "client/run/items/slot_item.h"
#include "client/ui/flights/targetable.h"

namespace client {

namespace {

// Falls back to the centre of the world's rectangle if there is no inventory target.
platform::Vector2 PlaceOfTheSatchel(const TargetableProviderHolder& targets) {
  const platform::Weak<Targetable> satchel = targets.GeFlyTarget(TargetableType::Inventory);
  return satchel ? satchel->ScreenPosition() : platform::Node::World().WorldRect().Center();
}

}  // namespace

platform::Task<> SymbolBoostFlow::ShowSymbolBoostAnimationOnBoardOrInventory(platform::Ref<const SymbolInstance> symbol,
                                                                             platform::Guid boosterId) {
  const auto showFrom = [&](platform::Vector2 position, bool isFromInventory) {
    return ShowBoostSymbolOnGameBoard(_needs.Scenes,
                                      {symbol->Asset.Id(), boosterId, symbol->IsUpgraded, isFromInventory, position});
  };
  const platform::Ptr<SlotItem> item = _needs.SlotItems.Get(symbol->InstanceId);
  if (!item || !item->IsInReel()) co_return co_await showFrom(PlaceOfTheSatchel(_needs.Targets), true);

  // Held until the coroutine ends, so the item reappears only after the replacement below, or if
  // the animation throws.
  const platform::Hold hidden = item->Hide();
  co_await showFrom(item->GetNode().WorldRect().Center(), false);
  // Id, counter, asset and upgrade are carried over, so only the booster differs.
  _needs.Spin.ReplaceSymbolType(
      symbol->InstanceId, platform::Make<SymbolInstance>(symbol->InstanceId, symbol->Counter, symbol->Asset, boosterId,
                                                         symbol->IsUpgraded));
}

}  // namespace client
