/*
 * Two systems work together through a state kept on the spawner. The boosting system stores
 * pointers to the spawner's component and to its own; the spawning system reads them on the
 * spawner's turn, works out the chance and draws. The boost therefore has to be applied before
 * that turn to have an effect. As pointers are stored and not a finished number, the chance and
 * the amount are evaluated only at the draw.
 */
#include "engine/logic/systems/spawn/chance_to_spawn.h"

#include "engine/foundations/random_provider.h"
#include "engine/logic/nodes/actions/create_entity.h"
#include "engine/logic/systems/base/component_events.h"
#include "engine/model/board/entity_decorator.h"
#include "engine/model/enumerations/run_types.h"
#include "platform/core/description.h"

namespace engine {

using platform::Ptr;

namespace {

// If an entity with several spawners is boosted, all of them use the chance of the first one.
struct ChanceToSpawnState final : IComponentState {
  // Set together with Boost, so it may be used whenever Boost isn't null.
  Ptr<const ChanceToSpawnComponent> Boosted;
  // Null means that no boost applies, and each spawner then uses its own chance.
  Ptr<const BoostSpawnChanceComponent> Boost;
};

float ChanceOf(const ChanceToSpawnComponent& spawner, const IGameSpinContext& context) {
  const auto& state = context.Source()->Components().GetOrCreateState<ChanceToSpawnState>();
  if (!state.Boost) return spawner.ChanceToSpawn->Get(context);
  // The base comes from the stored spawner and not from the one that is drawing. If an item has
  // spawners with chances 0.1 and 0.5 and gets an Add boost of 0.2, both draw with about 0.3.
  const float base = state.Boosted->ChanceToSpawn->Get(context);
  return Combine(base, state.Boost->MathLogicType, state.Boost->Amount->Get(context));
}

}  // namespace

void ChanceToSpawnSystem::TryActivateOnSelf(IGameSpinContext& context, const ChanceToSpawnComponent& component) {
  // A failed draw ends the turn here: the item stays, and no event is registered.
  if (!_random.Chance01(ChanceOf(component, context))) return;
  if (component.DestroySelf) context.Logic().Destroy(context, context.Source());
  // Registered before the spawn and independent of it, so an absent or failing spawn action
  // doesn't suppress the event.
  RegisterComponentEvent(context, component);
  if (component.SpawnAction) component.SpawnAction->TryExecute(context, SourceType::Unknown);
}

void BoostSpawnChanceSystem::PerformLogicOn(IGameSpinContext& context, IEntityDecorator& entity,
                                            const BoostSpawnChanceComponent& component) {
  if (component.RequiresAdjacency && !context.Source()->IsAdjacentTo(entity)) return;
  // A wildcard counts as a member of the group, but may have no chance that could be boosted.
  const auto spawner = entity.Components().Get<ChanceToSpawnComponent>(true);
  if (!spawner) return;
  auto& state = entity.Components().GetOrCreateState<ChanceToSpawnState>();
  // Both fields are overwritten, so boosts don't add up. With a base of 0.1, an Add boost of 0.1
  // followed by one of 0.2 gives about 0.3, not 0.4.
  state.Boosted = spawner;
  state.Boost = component;
}

void ChanceToSpawnComponent::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object> source) const {
  assert.AssertIntegrity(ChanceToSpawn, source, false);
  assert.AssertIntegrity(SpawnAction, source, true);
}

void BoostSpawnChanceComponent::AssertMetadataInternal(IAssertTool& assert, Ptr<const IEntityMetadata> entity,
                                                       Ptr<const Object> source) const {
  // This checks the metadata of the entity to be boosted, not of the item that carries the boost.
  assert.HasComponent<ChanceToSpawnComponent>(entity, source);
  assert.AssertIntegrity(Amount, source, false);
}

void ChanceToSpawnComponent::Describe(platform::Description<ChanceToSpawnComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.Spawn.ChanceToSpawnComponent", "Varnhold.GameLogic")
      .Base<IGameComponent>()
      .Member<&ChanceToSpawnComponent::ChanceToSpawn>("ChanceToSpawn")
      .Member<&ChanceToSpawnComponent::SpawnAction>("SpawnAction")
      .Member<&ChanceToSpawnComponent::DestroySelf>("DestroySelf");
}

void BoostSpawnChanceComponent::Describe(platform::Description<BoostSpawnChanceComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.Spawn.BoostSpawnChanceComponent", "Varnhold.GameLogic")
      .Base<BaseOnAnyCreatedEntityComponent>()
      .Member<&BoostSpawnChanceComponent::RequiresAdjacency>("RequiresAdjacency")
      .Member<&BoostSpawnChanceComponent::MathLogicType>("MathLogicType")
      .Member<&BoostSpawnChanceComponent::Amount>("Amount");
}

}  // namespace engine
