/*
 * Adds a fixed amount to the gains of occupied cells around an item, and lets other items raise
 * that amount. The two systems meet only in AdditiveState, which is kept with the boosted entity's
 * components: BoostAdditiveSystem writes a provider into it, and GetBoostedAdditive reads it when
 * that entity is the source. A boost therefore has to be stored before the item's turn to count in
 * it.
 */
#include "engine/logic/systems/multiply/additive.h"

#include "engine/logic/spin/game_logic.h"
#include "engine/logic/systems/base/component_events.h"
#include "engine/logic/systems/base/surroundings.h"
#include "engine/model/board/board.h"
#include "engine/model/board/entity_decorator.h"
#include "platform/core/description.h"

namespace engine {

using platform::Ptr;

// The state is created on first use with a null boost, which leaves the plain amount. An Additive
// of 2 with a boost of 3 gives 5, and without a boost 2.
std::int32_t BaseAdditiveComponent::GetBoostedAdditive(const IGameSpinContext& context) const {
  const std::int32_t additive = Additive->Get(context);
  const auto boost = context.Source()->Components().GetOrCreateState<AdditiveState>().AdditiveBoost;
  return boost ? additive + boost->Get(context) : additive;
}

void AddValueToAllAdjacentCellsSystem::TryActivateOnSelf(IGameSpinContext& context,
                                                         const AddValueToAllAdjacentCellsComponent& component) {
  CellList cells = CellsAroundSource(context, component.DistanceRange->Get(context));
  const std::int32_t value = component.GetBoostedAdditive(context);
  // Empty cells must be dropped first, since the group check reads the entity's type.
  std::erase_if(cells, [&](const Cell* cell) {
    return !cell->Entity || !component.TargetEntities->Contains(context, cell->Entity->TypeId());
  });
  for (Cell* const cell : cells) context.Logic().AddValueGain(context, *cell, value, /*logInHistory=*/true);
  RegisterComplexComponentEvent(context, component, value, cells);
}

void BoostAdditiveSystem::PerformLogicOn(IGameSpinContext& context, IEntityDecorator& entity,
                                         const BoostAdditiveComponent& component) {
  // Stores the provider and not its current number, so it is evaluated at each use. Assignment
  // replaces an earlier boost: after 2 and then 5, only 5 is added.
  entity.Components().GetOrCreateState<BaseAdditiveComponent::AdditiveState>().AdditiveBoost = component.BoostAmount;
  RegisterComplexComponentEvent(context, component, component.BoostAmount, {entity});
}

void BaseAdditiveComponent::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object> source) const {
  assert.AssertIntegrity(Additive, source, false);
}

// The base call covers Additive, so only the members added here remain to be checked.
void AddValueToAllAdjacentCellsComponent::AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                                                              Ptr<const Object> source) const {
  BaseAdditiveComponent::AssertSetupValidity(assert, container, source);
  assert.AssertIntegrity(DistanceRange, source, false);
  assert.AssertIntegrity(TargetEntities, source, false);
}

// Has no Named entry, unlike the concrete components, which take over Additive by listing this
// type as their base.
void BaseAdditiveComponent::Describe(platform::Description<BaseAdditiveComponent>& type) {
  type.Base<IGameComponent>().Member<&BaseAdditiveComponent::Additive>("Additive");
}

void AddValueToAllAdjacentCellsComponent::Describe(platform::Description<AddValueToAllAdjacentCellsComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.Additive.AddValueToAllAdjacentCellsComponent", "Varnhold.GameLogic")
      .Base<BaseAdditiveComponent>()
      .Member<&AddValueToAllAdjacentCellsComponent::DistanceRange>("DistanceRange")
      .Member<&AddValueToAllAdjacentCellsComponent::TargetEntities>("TargetEntities");
}

void BoostAdditiveComponent::Describe(platform::Description<BoostAdditiveComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.Additive.BoostAdditiveComponent", "Varnhold.GameLogic")
      .Base<BaseOnAnyCreatedEntityComponent>()
      .Member<&BoostAdditiveComponent::BoostAmount>("BoostAmount");
}

}  // namespace engine
