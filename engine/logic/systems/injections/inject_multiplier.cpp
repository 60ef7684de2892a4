/*
 * Multiplies the entities around a symbol on behalf of the item that holds the component. Inject
 * is the common path: it accepts or rejects the symbol, asks the subclass which entities its cell
 * reaches, drops those outside the affected group, and multiplies the rest. The subclasses differ
 * just in that reach, which is either the adjacent entities or the row.
 */
#include "engine/logic/systems/injections/inject_multiplier.h"

#include "engine/logic/spin/game_logic.h"
#include "engine/logic/systems/base/component_events.h"
#include "engine/model/board/board.h"
#include "engine/model/board/entity_decorator.h"
#include "platform/core/description.h"

namespace engine {

using platform::Ptr;

void BaseInjectToTypeComponent::Inject(IGameSpinContext& context) const {
  const IEntityDecorator& injected = *context.Target();
  // Without a container there is no cell to reach out from, and the container is dereferenced
  // below.
  if (!injected.Container || !TargetToInject->Contains(context, injected.TypeId())) return;

  Entities affected = GetTargetCellEntities(*context.Board(), *injected.Container);
  // Without a group, all entities in reach are affected.
  if (AffectedSymbols->GetIgnoringWildcards(context)) {
    std::erase_if(affected,
                  [&](Ptr<IEntityDecorator> entity) { return !AffectedSymbols->Contains(context, entity->TypeId()); });
  }
  // With nothing in reach, no event is registered and Multiplier isn't evaluated.
  if (affected.empty()) return;

  // Read once before the loop, so the event and all affected entities get the same factor, even if
  // multiplying one of them would alter what the value depends on.
  const float multiplier = Multiplier->Get(context);
  RegisterComplexComponentEvent(context, *this, multiplier, affected);
  for (const Ptr<IEntityDecorator> entity : affected) {
    // The item stays the source, and the affected entity replaces the injected symbol as the
    // target. An entity in reach of two injected symbols gets one call for each of them.
    context.Logic().MultiplyGain(context.CreateNewContext(context.Source(), entity), multiplier);
  }
}

auto InjectAdjacentMultiplicationToTypeComponent::GetTargetCellEntities(Board& board, const IBoardContainer& cell) const
    -> Entities {
  Entities entities;
  for (IEntityDecorator& neighbour : board.GetAdjacentEntities(cell, 1, /*includeSelf=*/false)) {
    entities.emplace_back(neighbour);
  }
  return entities;
}

auto InjectRowMultiplierToTypeComponent::GetTargetCellEntities(Board& board, const IBoardContainer& cell) const
    -> Entities {
  Entities entities;
  if (!cell.Position()) return entities;  // relics are in no row
  for (const Cell& other : board.GetCellsInRow(cell.Position()->y)) {
    // Compares cells by address, so just the symbol's own cell is left out. For a row of A, empty,
    // B, C with A as the injected symbol, the result is B and C.
    if (other.Entity && &other != &cell) entities.emplace_back(other.Entity);
  }
  return entities;
}

void BaseInjectToTypeComponent::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                    Ptr<const Object> source) const {
  assert.IsNotNull(TargetToInject, "Target to inject is null", source);
  assert.AssertIntegrity(TargetToInject, source, false);
  // Even "no group" needs a provider: Inject recognises it by an empty result of
  // GetIgnoringWildcards, not by a null AffectedSymbols.
  assert.IsNotNull(AffectedSymbols, "Affected symbols is null", source);
  assert.AssertIntegrity(AffectedSymbols, source, false);
  assert.IsNotNull(Multiplier, "Multiplier is null", source);
  assert.AssertIntegrity(Multiplier, source, false);
}

void BaseInjectToTypeComponent::Describe(platform::Description<BaseInjectToTypeComponent>& type) {
  // Has no registered name of its own, because the class is abstract. The named subclasses take
  // over these members through Base.
  type.Base<IGameComponent>()
      .Member<&BaseInjectToTypeComponent::TargetToInject>("TargetToInject")
      .Member<&BaseInjectToTypeComponent::AffectedSymbols>("AffectedSymbols")
      .Member<&BaseInjectToTypeComponent::Multiplier>("Multiplier");
}

void InjectAdjacentMultiplicationToTypeComponent::Describe(
    platform::Description<InjectAdjacentMultiplicationToTypeComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.Injections.InjectAdjacentMultiplicationToTypeComponent",
             "Varnhold.GameLogic")
      .Base<BaseInjectToTypeComponent>();
}

void InjectRowMultiplierToTypeComponent::Describe(platform::Description<InjectRowMultiplierToTypeComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.Injections.InjectRowMultiplierToTypeComponent", "Varnhold.GameLogic")
      .Base<BaseInjectToTypeComponent>();
}

}  // namespace engine
