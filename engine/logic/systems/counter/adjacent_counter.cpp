/*
 * Lets an item change the counters of matching neighbours, and lets other items enlarge that
 * change. The two systems meet in ExtraValue, which is kept in the component state of the item
 * that changes the counters. The buff system writes it, and the change system adds it to the
 * configured value whenever it acts on a neighbour. A buff therefore counts just for activations
 * that come after it.
 */
#include "engine/logic/systems/counter/adjacent_counter.h"

#include "engine/logic/spin/game_logic.h"
#include "engine/logic/systems/base/component_events.h"
#include "engine/model/board/entity_decorator.h"
#include "engine/model/entity/meta_components.h"
#include "platform/core/description.h"

namespace engine {

using platform::Ptr;

void ChangeAdjacentSymbolCounterSystem::TryActivateOnOther(IGameSpinContext& context, const Component& component) {
  IEntityDecorator& source = *context.Source();
  const IEntityDecorator& target = *context.Target();
  if (source.State == SymbolStateType::Destroyed || !source.IsAdjacentTo(target)) return;
  if (!component.TargetEntities->Contains(context, target.TypeId())) return;
  // Being in the group isn't enough: a target with this component is turned away even if Contains
  // has accepted it.
  if (target.Components().Has<IdentifierWildCardComponent>(true)) return;

  const std::int32_t value = component.Value->Get(context);
  // An item that was never buffed gets a fresh state with ExtraValue 0. With a Value of 2 and a
  // buff of 3, the amount is 5, and the event and the counter receive the same number.
  const std::int32_t amount =
      value + source.Components().GetOrCreateState<Component::ChangeAdjacentSymbolCounterState>().ExtraValue;
  RegisterComplexComponentEvent(context, component, amount, {target});
  context.Logic().AddToEntityCounter(context, amount, /*ignoreSpinInvestment=*/false);
}

void ChangeAdjacentSymbolCounterComponent::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                               Ptr<const Object> source) const {
  // TryActivateOnOther dereferences both providers without a null test, so a missing one has to be
  // caught here.
  assert.IsNotNull(TargetEntities, "Targets null", source);
  assert.AssertIntegrity(TargetEntities, source, false);
  assert.IsNotNull(Value, "Value is null", source);
}

void ChangeAdjacentSymbolCounterComponent::Describe(platform::Description<ChangeAdjacentSymbolCounterComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.Counter.ChangeAdjacentSymbolCounterComponent", "Varnhold.GameLogic")
      .Base<IGameComponent>()
      .Base<ISynergyComponent>()
      .Member<&ChangeAdjacentSymbolCounterComponent::TargetEntities>("TargetEntities")
      .Member<&ChangeAdjacentSymbolCounterComponent::Value>("Value");
}

void BuffChangeAdjacentCounterSystem::PerformLogicOn(IGameSpinContext& context, IEntityDecorator& entity,
                                                     const Component& component) {
  auto& state =
      entity.Components().GetOrCreateState<ChangeAdjacentSymbolCounterComponent::ChangeAdjacentSymbolCounterState>();
  // Assigns instead of adding: buffs of 2 and then 3 leave 3, not 5, and running the same buff
  // twice doesn't make it grow.
  state.ExtraValue = component.BuffAmount->Get(context);
}

void BuffChangeAdjacentCounterComponent::AssertMetadataInternal(IAssertTool& assert, Ptr<const IEntityMetadata> entity,
                                                                Ptr<const Object> source) const {
  // The buff writes to state that belongs to this component. On an entity without it, the system
  // above would never read the value.
  assert.HasComponent<ChangeAdjacentSymbolCounterComponent>(entity, source);
}

void BuffChangeAdjacentCounterComponent::Describe(platform::Description<BuffChangeAdjacentCounterComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.Unique.BuffChangeAdjacentCounterComponent", "Varnhold.GameLogic")
      .Base<BaseOnAnyCreatedEntityComponent>()
      .Member<&BuffChangeAdjacentCounterComponent::BuffAmount>("BuffAmount");
}

}  // namespace engine
