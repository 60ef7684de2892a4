/*
 * Walks the neighbours of the holder's cell and runs the action on those that pass the filter,
 * until the allowed number has been visited. Each one gets a new context of its own. The ids are
 * collected on the way, and a single event at the end reports them together.
 */
#include "engine/logic/systems/root/pick_adjacent_symbols.h"

#include "engine/logic/systems/base/component_events.h"
#include "engine/model/board/board.h"
#include "engine/model/board/entity_decorator.h"
#include "platform/core/description.h"

namespace engine {

using platform::Description;
using platform::Ptr;

void PickRandomAdjacentSymbolsSystem::TryActivateOnSelf(IGameSpinContext& context,
                                                        const PickRandomAdjacentSymbolsComponent& component) {
  // Read once before the loop, so the actions can't change the limit of this run.
  std::int32_t left = component.SymbolsToPick->Get(context);
  platform::ScratchList<InstanceId> picked;
  if (const Ptr<IBoardContainer> cell = context.Source()->Container) {
    for (IEntityDecorator& neighbor : context.Board()->GetAdjacentEntities(*cell, 1, /*includeSelf=*/false)) {
      // The count drops before the filter is asked. With 3 to pick and neighbours A, B, C and D,
      // of which B is rejected, the action runs on A and C, and the loop stops at D. A count of
      // zero or less stops it at the first neighbour.
      if (left-- <= 0) break;
      if (component.Filter && !component.Filter->Contains(context, neighbor.TypeId())) continue;
      // The id is noted before the action runs, so the neighbour is reported even if the action
      // fails.
      picked.push_back(neighbor.InstanceId());
      component.ToPerform->TryExecute(context.CreateNewContext(nullptr, neighbor), SourceType::Unknown);
    }
  }
  // Also reached with an empty list, for instance when the holder has no cell.
  RegisterComponentEvent(context, component, picked);
}

void PickRandomAdjacentSymbolsComponent::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                             Ptr<const Object> source) const {
  assert.AssertIntegrity(ToPerform, source, false);
  assert.AssertIntegrity(SymbolsToPick, source, false);
  assert.AssertIntegrity(Filter, source, true);
}

void PickRandomAdjacentSymbolsComponent::Describe(Description<PickRandomAdjacentSymbolsComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.PickRandomAdjacentSymbolsComponent", "Varnhold.GameLogic")
      .Base<IGameComponent>()
      .Member<&PickRandomAdjacentSymbolsComponent::SymbolsToPick>("SymbolsToPick")
      .Member<&PickRandomAdjacentSymbolsComponent::Filter>("Filter")
      .Member<&PickRandomAdjacentSymbolsComponent::ToPerform>("ToPerform");
}

}  // namespace engine
