#include "client/run/inventory/transitions.h"

#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/ui/text/rarity.h"
#include "client/utils/animation/awaitable_state.h"
#include "platform/motion/animator.h"
#include "platform/scene/component_type.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"

namespace client {

using platform::Animator;
using platform::Image;
using platform::Node;
using enum SymbolTransitionAnimationType;

InventoryTransitionCollector::InventoryTransitionCollector(const SpinContext& spinContext) {
  const SpinContext::SymbolMap& symbols = spinContext.Symbols();
  const auto added = [this](const auto& entry) { _transitions.push_back({entry.Value, AddedToInventory}); };
  const auto removed = [this](const auto& entry) { _transitions.push_back({entry.Value, RemovedFromInventory}); };
  const auto replaced = [this](const auto& entry) {
    _transitions.push_back({entry.OldValue, RemovedFromInventory});
    _transitions.push_back({entry.NewValue, AddedToInventory});
  };
  symbols.ObserveAdd().Subscribe(added).AddTo(_subscriptions);
  symbols.ObserveRemove().Subscribe(removed).AddTo(_subscriptions);
  symbols.ObserveReplace().Subscribe(replaced).AddTo(_subscriptions);
}

platform::Task<> InventorySymbolsTransitionAnimationController::PlayAnimation(
    SymbolTransitionAnimationModel transition) {
  const bool isAdded = transition.AnimationType == AddedToInventory;
  if (!isAdded) Pulse();
  const platform::Weak<Node> visual = MakeVisual(*transition.SymbolInstance);
  Animator& animator = *visual->Get<Animator>();
  animator.SetBool("IsPrecious", transition.SymbolInstance->Asset.Rarity() >= engine::RarityType::Epic);
  animator.SetTrigger(isAdded ? "PlayAddAnimation" : "PlayRemoveAnimation");
  co_await GetAwaitableFinishState(animator)->GetTaskPostLastUpdate(*visual);
  if (isAdded) Pulse();
  visual->Destroy();
}

Node& InventorySymbolsTransitionAnimationController::MakeVisual(const SymbolInstance& symbol) const {
  Node& visual = _visual.Instantiate(*_symbolsArea);
  visual.Find("image")->Get<Image>()->SetPicture(symbol.Asset.Sprite());
  visual.Find("frame")->Get<Image>()->SetPicture("rarity." + ColourOf(symbol.Asset.Rarity()));
  visual.Find("name")->Get<platform::Label>()->SetText(symbol.Asset.Name());
  visual.Find("upgraded")->SetActive(symbol.IsUpgraded);
  Node& booster = *visual.Find("booster");
  booster.SetActive(symbol.BoosterId.has_value());
  if (symbol.BoosterId) booster.Get<Image>()->SetPicture(_resourceProvider->GetBooster(*symbol.BoosterId)->Icon());
  return visual;
}

void InventorySymbolsTransitionAnimationController::Pulse() const {
  _bag->Get<Animator>()->SetTrigger("PlayScaleAnimation");
}

void InventorySymbolsTransitionAnimationController::Describe(
    platform::Description<InventorySymbolsTransitionAnimationController>& type) {
  using Controller = InventorySymbolsTransitionAnimationController;
  type.Members<&Controller::_bag, &Controller::_symbolsArea, &Controller::_visual>();
}

}  // namespace client
