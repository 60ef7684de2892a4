/*
 * Narrows content's symbols or relics to those that a run may be offered at this moment. Both
 * overloads of GetFilteredEntityPool check the requested type, then put every entity of it through
 * MayBeOffered, which applies the tests common to both kinds and hands over to the SuitsRun
 * overload for the kind. Nothing is cached and the run is not changed, so a pool is only as
 * current as the unlocks, exclusions, reservations and inventory it was computed from.
 */
#include "engine/logic/pickers/entity_pool.h"

#include <algorithm>

#include "engine/config/entities/relic_metadata.h"
#include "engine/config/entities/symbol_metadata.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/lockers/entity_unlocks.h"
#include "engine/logic/spin/entity_factory.h"
#include "engine/model/entity/meta_components.h"
#include "engine/model/run/game.h"
#include "platform/core/description.h"

namespace engine {

using platform::Description;
using platform::Guid;
using platform::Object;
using platform::Ptr;

namespace {

using DependencyComponent = AppearsInPickerOnlyIfAnyDependentEntityInInventoryComponent;

// Compares type ids, so a single instance of any member is enough. An empty inventory gives false.
bool OwnsMemberOf(const Game& game, const EntityGroup& group) {
  return std::ranges::any_of(game.Inventory.GetAllEntities(/*checkForInEffect=*/false),
                             [&](const BaseEntity& entity) { return group.Contains(entity.TypeId()); });
}

// Each test can only reject, so a symbol has to pass them all. Owning the symbol already is no
// obstacle, unlike for relics.
bool SuitsRun(const IGameContext& context, const SymbolEntityMetadata& symbol) {
  const Game& game = *context.Game();
  const EntityGameComponentController& components = *symbol.Components;
  if (symbol.HeroPoolType && symbol.HeroPoolType != game.InGameHeroType) return false;
  // With one pick left, limited symbols are still offered; at 0 they drop out, while symbols
  // without the component are unaffected.
  if (game.PickerGameData.MetaResourceEntitiesPicksLeft < 1 && components.Has<SharedPoolLimitedComponent>(true)) {
    return false;
  }
  const auto dependency = components.Get<DependencyComponent>(true);
  if (dependency && !OwnsMemberOf(game, *dependency->EntityTypes->Get(context))) return false;
  // The component alone doesn't bar a symbol. It stays on offer until this run has consumed it.
  if (components.Has<OnePerGameComponent>(true) && OnePerGameComponent::WasConsumed(context, symbol.Id)) return false;

  // ForEach visits every component, so the results are combined: a symbol that needs two features
  // is rejected if either is inactive, and one that needs none passes.
  bool hasFeatures = true;
  components.ForEach<OnlyIfFeatureAvailableComponent>(true, [&](const OnlyIfFeatureAvailableComponent& needed) {
    hasFeatures = hasFeatures && game.IsFeatureActive(needed.FeatureType);
  });
  return hasFeatures;
}

// A relic without a hero type suits every hero. One that the run already holds is never offered
// again.
bool SuitsRun(const Game& game, const RelicEntityMetadata& relic) {
  if (relic.HeroType && relic.HeroType != game.InGameHeroType) return false;
  return std::ranges::none_of(game.Inventory.Relics(), [&](const auto& owned) { return owned->TypeId() == relic.Id; });
}

// Throws before any entity is looked at, so that a value without a name isn't mistaken for a type
// whose pool happens to be empty.
void RequireKnown(EntityType toGet) {
  if (platform::NameOf(toGet).empty()) {
    throw platform::ArgumentException("There is no pool of entity type " + platform::ToString(toGet), "toGet");
  }
}

}  // namespace

std::vector<Guid> EntityPoolController::GetFilteredEntityPool(const IGameContext& context, EntityType toGet) const {
  RequireKnown(toGet);
  std::vector<Guid> pool;
  // An upper bound, since it counts entities of all types. It spares the vector from growing in
  // the loop.
  pool.reserve(_content.AllEntities().Count());
  for (const auto& [id, entity] : _content.AllEntities()) {
    // The type is compared first because MayBeOffered relies on getting only symbols and relics.
    if (entity->Type() == toGet && MayBeOffered(context, *entity)) pool.push_back(id);
  }
  return pool;
}

std::vector<Guid> EntityPoolController::GetFilteredEntityPool(const IGameContext& context, EntityType toGet,
                                                              std::span<const Guid> entityIds) const {
  RequireKnown(toGet);
  std::vector<Guid> pool;
  for (const Guid& id : entityIds) {
    const auto entity = _content.GetAnyEntityById(id);
    // An id that names nothing yields null and is skipped. Repeated ids are not merged: one listed
    // twice is in the pool twice.
    if (entity && entity->Type() == toGet && MayBeOffered(context, *entity)) pool.push_back(id);
  }
  return pool;
}

bool EntityPoolController::MayBeOffered(const IGameContext& context, const IEntityMetadata& entity) const {
  const Game& game = *context.Game();
  if (!_unlocks.IsUnlockedInGame(context, entity.Id)) return false;
  if (game.PickerGameData.ExcludedFromEntityPool.Contains(entity.Id)) return false;
  if (game.PickerGameData.ReservedByPickersEntityIds.Contains(entity.Id)) return false;
  if (const auto symbol = platform::As<const SymbolEntityMetadata>(entity)) return SuitsRun(context, *symbol);
  // Whatever is not a symbol is taken for a relic here. A further entity type would need its own
  // branch before this line.
  return SuitsRun(game, *platform::As<const RelicEntityMetadata>(entity));
}

// SuitsRun dereferences EntityTypes without a test of its own, so a missing group has to be
// reported at setup.
void DependencyComponent::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object>) const {
  assert.IsNotNull(EntityTypes, "[AppearInPickerOnlyIfEntityTypeInInventoryComponent] EntityTypes can't be null",
                   nullptr);
}

void DependencyComponent::Describe(Description<DependencyComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.Unique.AppearsInPickerOnlyIfAnyDependentEntityInInventoryComponent",
             "Varnhold.GameLogic")
      .Base<IGameComponent>()
      .Member<&DependencyComponent::EntityTypes>("EntityTypes");
}

void OnlyIfFeatureAvailableComponent::Describe(Description<OnlyIfFeatureAvailableComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.Unique.OnlyIfFeatureAvailableComponent", "Varnhold.GameLogic")
      .Base<IGameComponent>()
      .Member<&OnlyIfFeatureAvailableComponent::FeatureType>("FeatureType");
}

}  // namespace engine
