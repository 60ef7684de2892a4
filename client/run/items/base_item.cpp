/*
 * Binds an entity instance to a pooled view and keeps its icon, counter and taps in step. Binding
 * sets the icon at once, while the counter follows when its model has been created. DestroyItem
 * announces the end of the item but leaves it visible, Reset restores the look for the next use,
 * and OnDespawned marks the end of the present use.
 */
#include "client/run/items/base_item.h"

#include <algorithm>

#include "client/contracts/run/board_surroundings.h"
#include "client/infra/content/assets/entity_assets.h"
#include "client/integration/bridge/game_engine_bridge.h"
#include "client/integration/mirrors/entity_instances.h"
#include "client/utils/scene/node_extensions.h"
#include "platform/container/scope.h"
#include "platform/motion/animator.h"
#include "platform/motion/tween.h"
#include "platform/scene/component_type.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"

namespace client {

using namespace platform;

engine::InstanceId BaseItem::InstanceId() const {
  return _instance ? _instance->InstanceId : engine::InstanceId::EmptyId;
}

std::string BaseItem::Name() const { return _instance ? _instance->BaseAsset.Name() : "null"; }

void BaseItem::UpdateBaseInstance(Ref<const client::BaseEntityInstance> instance) {
  _instance = std::move(instance);
  _icon->SetPicture(_instance->BaseAsset.VisualData().Sprite);
  BindCounter().Forget();
}

Task<> BaseItem::BindCounter() {
  // Remembered to notice a rebinding during the wait. If the view moves from A to B meanwhile, the
  // model for A is dropped and B's own call fills the counter.
  const Ref<const client::BaseEntityInstance> instance = _instance;
  const auto model = co_await BaseCounterContainerModel::CreateCounterModel(instance, _needs->Bridge);
  if (instance != _instance || IsDestroyed()) co_return;
  _counterModel = model;
  SetCounter(instance->Counter);
}

void BaseItem::SetCounter(std::int32_t value) {
  const EntityVisualData& visualData = _instance->BaseAsset.VisualData();
  _counterModel.OverrideColor = visualData.CounterColor;
  if (visualData.ForceHideCounter) {
    // Compares and stores the value clamped to 0. Going from 3 to -2 stores 0 and hides the
    // counter, while the model keeps the number 3.
    _counterModel.IsHidden = true;
  } else if (std::exchange(_counter, std::max(0, value)) != std::max(0, value)) {
    _counterModel.IsHidden = value < 1;
    if (value >= 1) _counterModel.CounterValue = value;
  }
  _counterController->Show(_counterModel);
}

void BaseItem::SetCounterHidden(bool isHidden) {
  // A request to show is granted only if the count is at least 1 and the asset doesn't force the
  // counter to be hidden.
  _counterModel.IsHidden = isHidden || _counter < 1 || _instance->BaseAsset.VisualData().ForceHideCounter;
  _counterController->Show(_counterModel);
}

void BaseItem::PlayPayAnimation() const { _animator->SetTrigger("Pay"); }

void BaseItem::DestroyItem() {
  if (IsDestroyed()) return;
  TakeLeave();
  _icon->SetTakesTaps(false);
  // The flag is set before the event is raised, so a handler that calls DestroyItem again doesn't
  // raise it twice.
  if (std::exchange(_hasToldOfDestruction, true)) return;
  Destroyed.SafeInvoke(*this);
  Destroyed.RemoveAll();
}

void BaseItem::Reset() {
  // Comes first, as a running tween would overwrite the values restored below.
  StopTweens();
  ResetLocalTransforms(GetNode());
  ResetLocalTransforms(_icon->GetNode());
  ResetLocalScale(CounterTextForAnimations().GetNode());
  _icon->SetColor(Color::White());
  _icon->SetTakesTaps(true);
  _icon->SetMaskable(true);
  _counterModel.IsHidden = true;
  _counterController->Show(_counterModel);
  _isLeaving = false;
  _hasToldOfDestruction = false;
}

void BaseItem::OnDespawned() {
  // Tells code that remembered the earlier number that the view is no longer its own.
  ++_use;
  StopTweens();
  Destroyed.RemoveAll();
}

void BaseItem::StopTweens() const {
  KillTweensOf(GetNode());
  // A graphic and its node are separate targets of tweens, so both are cleared.
  for (const Ptr<Graphic> part : {Ptr<Graphic>(*_icon), Ptr<Graphic>(CounterTextForAnimations())}) {
    KillTweensOf(*part);
    KillTweensOf(part->GetNode());
  }
}

void BaseItem::OnPointerClick(const PointerEvent&) {
  if (_needs->BoardInformation && !BlockInteractions.IsUsed()) ShowInformation(*_needs->BoardInformation).Forget();
}

void BaseItem::Describe(Description<BaseItem>& type) {
  type.Members<&BaseItem::_icon, &BaseItem::_animator, &BaseItem::_counterController>();
}

}  // namespace client
