/*
 * Rolls a die for value and, for a multiplier die, multiplies the gain of the cells around it. Two
 * watcher systems set the flags in the die's DiceState, and TryActivateOnSelf reads them on the
 * die's turn, so a flag must be set before that turn to count. The flags are independent: a die
 * can be both rigged and a multiplier.
 */
#include "engine/logic/systems/unique/dice.h"

#include "engine/logic/spin/game_logic.h"
#include "engine/logic/systems/base/component_events.h"
#include "engine/logic/systems/base/surroundings.h"
#include "engine/model/board/board.h"
#include "engine/model/board/entity_decorator.h"
#include "platform/core/description.h"

namespace engine {

using platform::Ptr;

namespace {

DiceComponent::DiceState& StateOf(IEntityDecorator& die) {
  return die.Components().GetOrCreateState<DiceComponent::DiceState>();
}

}  // namespace

void DiceSystem::TryActivateOnSelf(IGameSpinContext& context, const DiceComponent& component) {
  const DiceComponent::DiceState& state = StateOf(*context.Source());
  // A rigged die takes no random draw. Otherwise both ends count: MaxValue 6 gives 1 to 6.
  const std::int32_t roll =
      state.IsRigged ? component.MaxValue : _random.Range(1, component.MaxValue, /*isMaxInclusive=*/true);
  // A die that found no free cell is still rolled when it is destroyed.
  if (context.Source()->Container) context.Logic().AddValueGain(context, roll, /*logInHistory=*/true);
  // An ordinary die reports no neighbour list at all, while a multiplier die passes one even if it
  // is empty.
  if (!state.IsMultiplier) return RegisterComplexComponentEvent(context, component, roll, std::nullopt);

  // The power scales the roll: 0.5 with a roll of 4 multiplies by 2, but with a roll of 1 it
  // halves the gain.
  const float multiplier = component.MultiplierPower->Get(context) * static_cast<float>(roll);
  platform::ScratchList<Ptr<IEntityDecorator>> neighbours;
  for (Cell* const cell : CellsAroundSource(context)) {
    context.Logic().MultiplyGain(context, *cell, multiplier);
    // The list serves only the event, so it stays empty when none is written; the gains are
    // multiplied regardless.
    if (context.Logic().WritesEvents()) neighbours.emplace_back(cell->Entity);
  }
  RegisterComplexComponentEvent(context, component, roll, neighbours);
}

void RiggedDiceSystem::PerformLogicOn(IGameSpinContext&, IEntityDecorator& entity, const RiggedDiceComponent&) {
  StateOf(entity).IsRigged = true;
}

void MultiplierDiceSystem::PerformLogicOn(IGameSpinContext&, IEntityDecorator& entity, const MultiplierDiceComponent&) {
  StateOf(entity).IsMultiplier = true;
}

void DiceComponent::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object> source) const {
  // Rolls start at 1, so a smaller MaxValue would leave no valid range.
  assert.IsTrue(MaxValue > 0, "", source);
  assert.AssertIntegrity(MultiplierPower, source, false);
}

void BaseDiceWatcherComponent::AssertMetadataInternal(IAssertTool& assert, Ptr<const IEntityMetadata> entity,
                                                      Ptr<const Object> source) const {
  // On an entity without DiceComponent, the watchers would set flags that no roll reads.
  assert.HasComponent<DiceComponent>(entity, source);
}

void DiceComponent::Describe(platform::Description<DiceComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.Unique.DiceComponent", "Varnhold.GameLogic")
      .Base<IGameComponent>()
      .Member<&DiceComponent::MaxValue>("MaxValue")
      .Member<&DiceComponent::MultiplierPower>("MultiplierPower");
}

void RiggedDiceComponent::Describe(platform::Description<RiggedDiceComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.Unique.RiggedDiceComponent", "Varnhold.GameLogic")
      .Base<BaseOnAnyCreatedEntityComponent>();
}

void MultiplierDiceComponent::Describe(platform::Description<MultiplierDiceComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.Unique.MultiplierDiceComponent", "Varnhold.GameLogic")
      .Base<BaseOnAnyCreatedEntityComponent>();
}

}  // namespace engine
