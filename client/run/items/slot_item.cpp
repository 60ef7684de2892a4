/*
 * Extends the pooled item view with what symbols need: a cell, an idle animation, a booster pin
 * and an upgrade mark. UpdateFromNewType binds the data first and then rebuilds the decorations
 * from it. The cell is set from outside and forgotten in Reset, and Hide uses the base's use
 * number to leave a reused view alone.
 */
#include "client/run/items/slot_item.h"

#include "client/contracts/run/board_surroundings.h"
#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/entity_instances.h"
#include "client/ui/text/rarity.h"
#include "client/utils/scene/node_extensions.h"
#include "engine/config/entities/booster_metadata.h"
#include "platform/container/scope.h"
#include "platform/motion/animator.h"
#include "platform/motion/tween.h"
#include "platform/scene/component_type.h"
#include "platform/ui/canvas.h"
#include "platform/ui/image.h"

namespace client {

using namespace platform;

// Needs a bound instance that is a symbol. The reference is kept alive by the base's binding, so
// don't hold it across a rebinding.
const SymbolInstance& SlotItem::SymbolInstance() const {
  return *As<const client::SymbolInstance>(BaseEntityInstance());
}

void SlotItem::UpdateFromNewType(Ref<const client::SymbolInstance> symbolInstance) {
  // Reads the asset before the next line moves the instance away.
  GetNode().SetName("SlotItem: " + symbolInstance->Asset.NonLocalizedName());
  UpdateBaseInstance(std::move(symbolInstance));
  ShowDecorations();
}

void SlotItem::ShowDecorations() {
  const client::SymbolInstance& symbol = SymbolInstance();
  _upgradedIndicator->SetActive(symbol.IsUpgraded);

  const std::string& idleAnimation = symbol.Asset.VisualData().IdleAnimation;
  DestroyAllChildren(*_symbolIdleAnimationContainer);
  // The container may have been switched off during an earlier use or by an animation.
  SetIdleAnimationActive(true);
  if (!idleAnimation.empty()) Template<>(idleAnimation).Instantiate(*_symbolIdleAnimationContainer);
  Icon().SetFillAmount(idleAnimation.empty() ? 1 : 0);  // hides the picture, but still takes taps

  const Ptr<const EntityBoosterAsset> booster =
      symbol.BoosterId ? _needs->Resources.GetBooster(*symbol.BoosterId) : nullptr;
  _boosterViewHolder->SetActive(static_cast<bool>(booster));
  if (booster) _boosterViewHolder->Get<Image>()->SetPicture("charm_pin." + ColourOf(booster->Data().Rarity));
  // Applied to the picture and to the idle container, so the look is the same whichever of them is
  // showing.
  const std::string tint = TintOf(symbol.Asset, symbol.IsUpgraded, booster);
  Icon().SetTint(tint);
  _symbolIdleAnimationContainer->Get<CanvasGroup>()->SetTint(tint);
}

// An item that has announced its destruction no longer counts, although it still has its
// coordinate until Reset.
bool SlotItem::IsInReel() const { return _coordinate && !HasToldOfDestruction(); }

float SlotItem::GetApproximateScaleChangeFrom3x3Board() const {
  // A view 180 wide at world scale 1 gives 180 / 360 = 0.5, so effects made for the larger cell
  // are to be halved.
  return GetNode().Size().X * GetNode().WorldScale().X / LocalCornersWidthWhen3X3;
}

Ptr<Node> SlotItem::IdleContainer() const {
  return SymbolInstance().Asset.VisualData().IdleAnimation.empty() ? nullptr : _symbolIdleAnimationContainer.Get();
}

Task<> SlotItem::FadeOutEffect(float fadeTime) {
  co_await TweenTo(*_group, &CanvasGroup::Alpha, &CanvasGroup::SetAlpha, 0.0f, fadeTime).SetClock(Clock::Real);
}

Hold SlotItem::Hide() {
  GetNode().SetActive(false);
  // The hold may outlive the view or its present use. The weak pointer covers the first case and
  // the use number the second, so releasing it never reveals a view that now serves another
  // symbol.
  return Hold([self = Weak<SlotItem>(this), use = Use()] {
    if (self && self->Use() == use) self->GetNode().SetActive(true);
  });
}

void SlotItem::Reset() {
  BaseItem::Reset();
  // The base stops only the tweens of its own parts, so those of the group and the idle container
  // are stopped here before their values are restored.
  KillTweensOf(*_group);
  _group->SetAlpha(1);
  KillTweensOf(*_symbolIdleAnimationContainer);
  ResetLocalTransforms(*_symbolIdleAnimationContainer);
  _coordinate.reset();
}

void SlotItem::OnDespawned() {
  // Raised before the base advances the use number, so listeners still see the number of the use
  // that is ending.
  Despawned.SafeInvoke();
  BaseItem::OnDespawned();
}

Task<> SlotItem::ShowInformation(IBoardInformation& information) {
  // The coordinate may be empty, for a symbol that isn't in a cell.
  return information.ShowSymbol(InstanceId(), _coordinate);
}

void SlotItem::Describe(Description<SlotItem>& type) {
  type.Base<BaseItem>()
      .Members<&SlotItem::_group, &SlotItem::_boosterViewHolder, &SlotItem::_symbolIdleAnimationContainer,
               &SlotItem::_upgradedIndicator>();
}

void EmptySlotItem::Describe(Description<EmptySlotItem>& type) { type.Members<&EmptySlotItem::_animator>(); }

}  // namespace client
