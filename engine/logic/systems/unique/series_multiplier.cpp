/*
 * The system is called for other entities and decides for each target whether its gain is
 * multiplied. The target must be a symbol, pass the optional type filter and belong to a series of
 * the required length. The tests run in that order, so the series search is made only for symbols
 * that could be paid.
 */
#include "engine/logic/systems/unique/series_multiplier.h"

#include "engine/contracts/content.h"
#include "engine/logic/spin/game_logic.h"
#include "engine/logic/systems/base/component_events.h"
#include "engine/model/board/entity_decorator.h"
#include "platform/core/description.h"

namespace engine {

using platform::Ptr;

void SeriesMultiplierSystem::TryActivateOnOther(IGameSpinContext& context, const SeriesMultiplierComponent& component) {
  const Ptr<IEntityDecorator> target = context.Target();
  // The metadata is looked up first, so that its type is read only for a target that has some.
  if (!target || !target->FindMetadata() || target->EntityMetadata().Type() != EntityType::Symbol) return;
  if (component.SeriesEntityTypeFilter && !component.SeriesEntityTypeFilter->Contains(context, target->TypeId())) {
    return;
  }
  const std::int32_t length = component.MinSeriesLength->Get(context);
  // Only the existence of a series counts, so a symbol that is part of two series is still
  // multiplied once.
  if (_series.GetSeriesForSymbol(context, target, length, /*allowWildSymbol=*/false).empty()) return;
  context.Logic().MultiplyGain(context, component.MultiplyBy->Get(context));
  RegisterComponentEvent(context, component, {target});
}

void SeriesMultiplierComponent::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                    Ptr<const Object> source) const {
  // The filter may be absent, which activation treats as no restriction. The other two are
  // dereferenced without a null check.
  assert.AssertIntegrity(SeriesEntityTypeFilter, source, true);
  assert.AssertIntegrity(MultiplyBy, source, false);
  assert.AssertIntegrity(MinSeriesLength, source, false);
}

void SeriesMultiplierComponent::Describe(platform::Description<SeriesMultiplierComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.Unique.SeriesMultiplierComponent", "Varnhold.GameLogic")
      .Base<IGameComponent>()
      .Member<&SeriesMultiplierComponent::MinSeriesLength>("MinSeriesLength")
      .Member<&SeriesMultiplierComponent::MultiplyBy>("MultiplyBy")
      .Member<&SeriesMultiplierComponent::SeriesEntityTypeFilter>("SeriesEntityTypeFilter");
}

}  // namespace engine
