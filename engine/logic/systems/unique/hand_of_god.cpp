/*
 * On activation, the item collects the cells in reach once, reports them in a single event and
 * then works through that fixed list. In each cell the gain is multiplied before the entity is
 * destroyed. The item itself goes last.
 */
#include "engine/logic/systems/unique/hand_of_god.h"

#include "engine/logic/spin/game_logic.h"
#include "engine/logic/systems/base/component_events.h"
#include "engine/logic/systems/base/surroundings.h"
#include "engine/model/board/board.h"
#include "engine/model/board/entity_decorator.h"
#include "platform/core/description.h"

namespace engine {

using platform::Ptr;

void HandOfGodSystem::TryActivateOnSelf(IGameSpinContext& context, const HandOfGodComponent& component) {
  const CellList cells = CellsAroundSource(context, component.Radius->Get(context));
  // The event is registered while the cells still hold their entities.
  RegisterComponentEvent(context, component, cells);
  for (Cell* const cell : cells) {
    // Each cell gets a context of its own, because destroying its symbol changes the active component of the context.
    IGameSpinContext& strike = context.CreateNewContext(context.Source(), cell->Entity);
    // The multiplier is evaluated in the outer context, not in the strike, so destroying symbols
    // in earlier strikes doesn't change which context it sees.
    context.Logic().MultiplyGain(strike, *cell, component.Multiplier->Get(context));
    context.Logic().Destroy(strike, cell->Entity);
  }
  // Every strike above names the item as its source, so it is destroyed only after the loop.
  context.Logic().Destroy(context, context.Source());
}

void HandOfGodComponent::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object> source) const {
  assert.AssertIntegrity(Multiplier, source, false);
  assert.AssertIntegrity(Radius, source, false);
}

void HandOfGodComponent::Describe(platform::Description<HandOfGodComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.Unique.HandOfGodComponent", "Varnhold.GameLogic")
      .Base<IGameComponent>()
      .Member<&HandOfGodComponent::Radius>("Radius")
      .Member<&HandOfGodComponent::Multiplier>("Multiplier");
}

}  // namespace engine
