/*
 * Turns an entity's counter into a small badge with a number and, if the entity works in spins, a
 * filling seal. CreateCounterModel decides the type and the cycle length, for which it has to wait
 * for the engine. The view's Show then handles visibility, text and colour, and ShowProgress picks
 * one of two seals and fills it.
 */
#include "client/ui/numbers/counter_container.h"

#include "client/infra/content/assets/entity_assets.h"
#include "client/integration/bridge/game_engine_bridge.h"
#include "client/integration/mirrors/entity_instances.h"
#include "client/utils/extensions/entity_extensions.h"
#include "engine/logic/systems/time/destroy_in_spins.h"
#include "platform/core/log.h"
#include "platform/scene/component_type.h"
#include "platform/text/format.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"

namespace client {

using namespace platform;

Task<BaseCounterContainerModel> BaseCounterContainerModel::CreateCounterModel(Ref<const BaseEntityInstance> instance,
                                                                              GameEngineBridge& gameEngineBridge) {
  const engine::IEntityMetadata& metadata = instance->BaseAsset.EntityMetadata();
  const auto counter = GetComponents<engine::BaseEverySpinAmountComponent>(metadata, /*isUpgraded=*/false);
  // An entity without such a component has no cycle, so it gets the plain number, which is hidden
  // at 0.
  if (!counter) co_return CreateDefault(instance->Counter);
  const std::int32_t spins = co_await gameEngineBridge.GetEntityIntValueProvider(metadata, *counter->SpinAmount);
  // A length of 0 can't be a divisor for the progress, so this case also falls back to the plain
  // number.
  if (spins == 0) co_return CreateDefault(instance->Counter);
  using enum BaseCounterContainerType;
  // The counter is read after the wait and so has its value at that moment. A badge with a cycle
  // stays visible at 0, unlike the plain number.
  co_return BaseCounterContainerModel{Is<engine::DestroyInSpinsComponent>(counter) ? TextAndCountDown : TextAndCyclic,
                                      instance->Counter, spins, /*IsHidden=*/false};
}

void BaseCounterContainerView::Show(const BaseCounterContainerModel& model) {
  // The label's colour is remembered on the first call, before an override can change it. Later
  // models without an override get it back.
  if (!_startColor) _startColor = _text->Color();
  GetNode().SetActive(!model.IsHidden);
  if (model.IsHidden) return;
  _text->SetText(FormatNumber(model.CounterValue, "N0"));
  _text->SetColor(model.OverrideColor.value_or(*_startColor));
  ShowProgress(model);
}

void BaseCounterContainerView::ShowProgress(const BaseCounterContainerModel& model) {
  // Both seals are switched off first, because the view may have shown another type before and the
  // early returns below leave without a seal.
  _cyclicViewContainer->SetActive(false);
  _countDownViewContainer->SetActive(false);
  if (model.Type == BaseCounterContainerType::TextOnly) return;
  const bool isCyclic = model.Type == BaseCounterContainerType::TextAndCyclic;
  if (model.CounterMaxValue == 0) {
    return Log::Error(Format("CounterMaxValue is 0, unable to show {0} view", isCyclic ? "cyclic" : "countdown"));
  }
  // With a counter of 1 and a maximum of 4, left is 0.25. A countdown is then filled to 0.25 and
  // shrinks, while a cycle is filled to 0.75 and grows towards its end.
  const float left = static_cast<float>(model.CounterValue) / static_cast<float>(model.CounterMaxValue);
  Node& seal = *(isCyclic ? _cyclicViewContainer : _countDownViewContainer);
  seal.SetActive(true);
  // The item acts in the next spin, or disappears after it.
  const bool isNext = model.CounterValue == 1 && model.CounterMaxValue > 1;
  // A maximum of 1 keeps the teal seal, because such an item would otherwise be marked as next all
  // the time.
  seal.Get<Image>()->SetPicture(!isNext ? "seal.teal" : isCyclic ? "seal.copper" : "seal.wax");
  (isCyclic ? _cyclicView : _countDownView)->SetFillAmount(isCyclic ? 1 - left : left);
}

void BaseCounterContainerView::Describe(Description<BaseCounterContainerView>& type) {
  using Self = BaseCounterContainerView;
  type.Members<&Self::_text, &Self::_cyclicViewContainer, &Self::_cyclicView, &Self::_countDownViewContainer,
               &Self::_countDownView>();
}

}  // namespace client
