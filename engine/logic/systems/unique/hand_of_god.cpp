#include "engine/logic/systems/unique/hand_of_god.h"

#include "engine/logic/spin/game_logic.h"
#include "engine/logic/systems/base/component_events.h"
#include "engine/logic/systems/base/surroundings.h"
#include "engine/model/board/board.h"
#include "engine/model/board/entity_decorator.h"
#include "platform/core/description.h"

namespace engine {

using platform::Ptr;

namespace {

void LetOthersAct(IGameSpinContext& context) {
  platform::ScratchList<Ptr<IEntityDecorator>> symbols;
  for (IEntityDecorator& symbol : context.Board()->CurrentSymbols()) symbols.emplace_back(symbol);
  for (const Ptr<IEntityDecorator> symbol : symbols) {
    IGameSpinContext& own = context.CreateNewContext(symbol, symbol);
    context.Logic().TryResolveOthers(own, *symbol);
    symbol->TryActivate(ComponentLifecycleType::Self, own);
  }
}

}  // namespace

void HandOfGodSystem::TryActivateOnSelf(IGameSpinContext& context, const HandOfGodComponent& component) {
  LetOthersAct(context);
  const CellList cells = CellsAroundSource(context, component.Radius->Get(context));
  RegisterComponentEvent(context, component, cells);
  // A victim's last words are spoken in the context that destroys it, and would replace the hand's activation there.
  const auto strike = [&](const Cell& cell) -> IGameSpinContext& {
    return context.CreateNewContext(context.Source(), cell.Entity);
  };
  for (Cell* const cell : cells) context.Logic().MultiplyGain(strike(*cell), *cell, component.Multiplier->Get(context));
  LetThemFinish(context, cells);
  for (const Cell* const cell : cells) context.Logic().Destroy(strike(*cell), cell->Entity);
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
