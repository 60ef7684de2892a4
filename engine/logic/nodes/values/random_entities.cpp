/*
 * Draws entities at random, either from a group given in content or from all symbols of one
 * rarity. RandomEntityProvider resolves its group without wildcards and hands it to a picker,
 * which first reduces it to unlocked entities and then draws. RandomRarityEntityProvider needs no
 * picker, as it builds its pool straight from the symbol metadata. The pools are built anew on
 * each call, so unlocks and group changes count at once. The checks reuse the same unlock and
 * rarity helpers, but with made-up players instead of the one in a running game.
 */
#include "engine/logic/nodes/values/random_entities.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/config/entities/symbol_metadata.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/lockers/content_locker_handler.h"
#include "engine/config/lockers/entity_unlocks.h"
#include "engine/config/lockers/hero_lockers.h"
#include "engine/foundations/game_container.h"
#include "engine/foundations/weighted_chance.h"
#include "engine/model/context/game_context.h"
#include "engine/model/entity/meta_components.h"
#include "engine/model/player/player.h"
#include "platform/core/description.h"
#include "platform/core/scratch_list.h"

namespace engine {

using platform::Description;
using platform::Guid;
using platform::Ptr;

namespace {

using Pool = platform::ScratchList<Guid>;

// An id that content doesn't know counts as unlocked.
bool IsUnlockedFor(const Player& player, const Guid& id, IGameContainer& container) {
  // The player is passed in, not read from a context, so the checks can ask about a player who
  // exists only for the check.
  const auto entity = container.GetInstance<GameMetadataController>().GetAnyEntityById(id);
  return !entity || container.GetInstance<ContentLockerHandler>().IsUnlocked(*entity, player);
}

// Gives false for an empty group, so a check built on this fails when there are no options at all.
bool IsAnyUnlockedFor(const Player& player, const EntityGroup& options, IGameContainer& container) {
  return std::ranges::any_of(options.GetAllEntityIds(),
                             [&](const Guid& id) { return IsUnlockedFor(player, id, container); });
}

// A run may allow locked symbols, but this applies only to groups that contain nothing but symbols.
Pool UnlockedAmong(const EntityGroup& options, const IGameContext& context) {
  // One id that isn't a symbol moves the whole group to the plain check per player. With nine
  // symbols and one relic, a locked symbol stays out even if the run would allow it. An empty
  // group counts as all symbols, but the loop then adds nothing.
  IGameContainer& container = context.Container();
  const auto& symbols = container.GetInstance<GameMetadataController>().Symbols();
  const auto& unlocks = container.GetInstance<EntityUnlockedController>();
  const bool areSymbols =
      std::ranges::all_of(options.GetAllEntityIds(), [&](const Guid& id) { return symbols.Contains(id); });

  Pool pool;
  for (const Guid& id : options.GetAllEntityIds()) {
    // The player is dereferenced only for groups that are not purely symbols. The symbol branch
    // passes the whole context on instead.
    if (areSymbols ? unlocks.IsUnlockedInGame(context, id) : IsUnlockedFor(*context.Player(), id, container)) {
      pool.push_back(id);
    }
  }
  // The pool may be empty, and callers have to expect that.
  return pool;
}

// The unlock check here gets just the id and no context, unlike IsUnlockedInGame in UnlockedAmong.
// So this pool isn't told about the current run.
Pool UnlockedSymbolsOf(RarityType rarity, IGameContainer& container) {
  const auto& unlocks = container.GetInstance<EntityUnlockedController>();
  Pool pool;
  for (const auto& [id, symbol] : container.GetInstance<GameMetadataController>().Symbols()) {
    if (symbol->Rarity == rarity && unlocks.IsUnlocked(id)) pool.push_back(id);
  }
  return pool;
}

// The returned predicate copies the rarity but refers to the metadata controller, so use it only
// while the controller lives. An id that content doesn't know matches no rarity. Such an id can
// get into a mixed pool as unlocked, yet the weighted picker will then pass over it.
auto HasRarity(RarityType rarity, IGameContainer& container) {
  return [rarity, &content = container.GetInstance<GameMetadataController>()](const Guid& id) {
    const auto entity = content.GetAnyEntityById(id);
    return entity && entity->Rarity == rarity;
  };
}

// Gives a new player the progress at which the symbol is unlocked, for the kinds of lock that are known here.
void AdvanceToUnlockOf(const SymbolEntityMetadata& symbol, Player& player) {
  // A symbol without a lock leaves the player as new, and so does a lock of another kind than the
  // two below.
  const auto lock = symbol.Components->Get<LockedContentComponent>(true);
  if (!lock) return;
  if (const auto world = platform::As<const WorldNumberCompletedContentLocker>(lock->LockConditions)) {
    PlayerHeroData& hero = player.Progress.HeroCatalog.GetOrCreateHeroDataByType(world->HeroType);
    // World and level targets are stored one lower: a target of 3 gives index 2. Stage and spin
    // targets are stored as they are, and a missing spin target becomes 0.
    hero.LastUnlockedWorldIndex = static_cast<std::int32_t>(world->Target - 1);
    hero.LastUnlockedStage = world->StagesCompletedTargetNumber;
    hero.LastAchievedSpinNumber = world->SpinCompletedTargetNumber.value_or(0);
  } else if (const auto level = platform::As<const PlayerLevelContentLocker>(lock->LockConditions)) {
    player.Progress.XpData.Level = static_cast<std::int32_t>(level->Target - 1);
  }
}

}  // namespace

Guid FullRandomEntityPicker::Pick(const IGameContext& context, const EntityGroup& options) const {
  return context.Container().GetInstance<IRandomProvider>().PickOne(UnlockedAmong(options, context));
}

// The rarity is drawn before the pool is looked at, so locked options don't change the odds of the
// rarities. The order of the two draws also matters: swapping them would change the results for
// the same random sequence.
Guid WeightedRandomByRarityEntityPicker::Pick(const IGameContext& context, const EntityGroup& options) const {
  auto& random = context.Container().GetInstance<IRandomProvider>();
  const RarityType drawn = WeightedChanceGenerator<RarityType>(random, RarityWeights).GenerateWeightedResult();
  const Pool pool = UnlockedAmong(options, context);
  // A draw above Legendary is lowered to Legendary first. Then the loop walks down by numeric
  // value: if 2 is drawn and the pool has only rarities 1 and 0, it finds nothing at 2 and picks
  // among those at 1. The counter is signed so that it can drop below zero and end the loop.
  for (auto rarity = static_cast<std::int32_t>(std::min(drawn, RarityType::Legendary)); rarity >= 0; --rarity) {
    Pool candidates;
    std::ranges::copy_if(pool, std::back_inserter(candidates), HasRarity(RarityType{rarity}, context.Container()));
    // The second draw happens only here, so rarities that are skipped cost no draws.
    if (!candidates.empty()) return random.PickOne(candidates);
  }
  // Reached when nothing unlocked has the drawn rarity or a lower one, even if options of a higher
  // rarity are unlocked. The search never goes upwards.
  throw platform::Exception("Failed to find a particular entity rarity from the given options.");
}

// The group returned by Options lives until the end of the full expression, which covers the call
// to Pick. A picker must not keep a reference to it.
Guid RandomEntityProvider::Get(const IGameContext& context) const {
  return RandomProvider->Pick(context, *Options->GetIgnoringWildcards(context));
}

platform::ScratchList<Guid> RandomEntityProvider::GetAllPossibleEntities(const IGameContext& context) const {
  // Held in a local so that both iterators come from the same group object and it stays alive
  // during the copy.
  const auto options = Options->GetIgnoringWildcards(context);
  return {options->GetAllEntityIds().begin(), options->GetAllEntityIds().end()};
}

// Rarity is evaluated before the symbol is drawn, so any draw that the rarity provider takes comes
// first.
Guid RandomRarityEntityProvider::Get(const IGameContext& context) const {
  IGameContainer& container = context.Container();
  return container.GetInstance<IRandomProvider>().PickOne(UnlockedSymbolsOf(Rarity->Get(context), container));
}

// Lists the same pool that Get draws from, so locked symbols are left out, unlike in
// RandomEntityProvider.
platform::ScratchList<Guid> RandomRarityEntityProvider::GetAllPossibleEntities(const IGameContext& context) const {
  return UnlockedSymbolsOf(Rarity->Get(context), context.Container());
}

// ---- Checks

void FullRandomEntityPicker::AssertPickValidity(IAssertTool& assert, IGameContainer&, const EntityGroup& options,
                                                Ptr<const Object> source) const {
  // Looks only at the size of the group. Whether something in it is unlocked is checked by
  // RandomEntityProvider, for sources that are symbols.
  assert.IsFalse(options.GetAllEntityIds().IsEmpty(), "No possible choices in random pool.", source);
}

void WeightedRandomByRarityEntityPicker::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                             Ptr<const Object>) const {
  assert.IsNotNullOrEmpty(RarityWeights, "Cannot be null", nullptr);
}

void WeightedRandomByRarityEntityPicker::AssertPickValidity(IAssertTool& assert, IGameContainer& container,
                                                            const EntityGroup& options,
                                                            Ptr<const Object> source) const {
  // The rest applies only if the source is a symbol. For other sources, such as relics, weights
  // and options are not compared.
  if (!platform::Is<SymbolEntityMetadata>(source)) return;
  const bool isOpenToNewPlayers = IsAnyUnlockedFor(Player(), options, container);
  // Collects the weighted rarities for the second loop. The two loops compare in both directions:
  // each weight needs an option of its rarity, and each option needs a weight for its rarity.
  platform::OrderedSet<RarityType> weighted;
  for (const auto& weight : RarityWeights) {
    const std::string rarity = platform::ToString(weight->Result);
    assert.IsTrue(std::ranges::any_of(options.GetAllEntityIds(), HasRarity(weight->Result, container)),
                  fmt::format("Missing symbols in options for rarity {0}.", rarity), source);
    assert.IsTrue(isOpenToNewPlayers, fmt::format("there is no entity unlocked at rarity {0}", rarity), nullptr);
    weighted.Add(weight->Result);
  }
  // Without this direction, an option whose rarity has no weight could be picked only when a
  // higher drawn rarity is lowered to it. If only Legendary has a weight, an option of any other
  // rarity fails here.
  for (const Guid& id : options.GetAllEntityIds()) {
    const RarityType rarity = container.GetInstance<GameMetadataController>().GetAnyEntityById(id)->Rarity;
    assert.IsTrue(
        weighted.Contains(rarity),
        fmt::format("Missing rarity weight for {0} while has entity with such rarity.", platform::ToString(rarity)),
        source);
  }
}

void RandomEntityProvider::AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                                               Ptr<const Object> source) const {
  assert.IsNotNull(Options, "", nullptr);
  assert.IsNotNull(RandomProvider, "", nullptr);
  assert.AssertIntegrity(Options, source, true);
  assert.AssertIntegrity(RandomProvider, source, true);
  // This context carries the container and nothing else, so the options have to resolve without a
  // running game.
  const auto options = Options->Get(GameContext(container, nullptr, nullptr, nullptr));
  RandomProvider->AssertPickValidity(assert, container, *options, source);

  const auto symbol = platform::As<const SymbolEntityMetadata>(source);
  if (!symbol) return;
  // Stands for a player at the moment when the source symbol becomes available. If its lock asks
  // for level 5, the level is set to 4, and at least one option must already be unlocked for that
  // player.
  Player player;
  AdvanceToUnlockOf(*symbol, player);
  assert.IsTrue(IsAnyUnlockedFor(player, *options, container),
                "[FullRandomEntityPicker] there is no entity in random entity options that is unlocked when this "
                "entity is unlocked",
                nullptr);
}

void RandomRarityEntityProvider::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                     Ptr<const Object> source) const {
  assert.AssertIntegrity(Rarity, source, false);
}

// ---- Descriptions

void FullRandomEntityPicker::Describe(Description<FullRandomEntityPicker>& type) {
  // The strings in these descriptions are the names used in content. They don't follow from the
  // C++ names, so renaming a type or a field must leave them as they are.
  type.Named("Varnhold.GameLogic.Logic.Nodes.ValueProviders.Entities.Random.FullRandomEntityPicker",
             "Varnhold.GameLogic");
}

void WeightedRandomByRarityEntityPicker::Describe(Description<WeightedRandomByRarityEntityPicker>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.ValueProviders.Entities.Random.WeightedRandomByRarityEntityPicker",
             "Varnhold.GameLogic")
      .Member<&WeightedRandomByRarityEntityPicker::RarityWeights>("RarityWeights");
}

void RandomEntityProvider::Describe(Description<RandomEntityProvider>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.ValueProviders.Entities.RandomEntityProvider", "Varnhold.GameLogic")
      .Member<&RandomEntityProvider::Options>("Options")
      .Member<&RandomEntityProvider::RandomProvider>("RandomProvider");
}

void RandomRarityEntityProvider::Describe(Description<RandomRarityEntityProvider>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.ValueProviders.Entities.RandomRarityEntityProvider", "Varnhold.GameLogic")
      .Member<&RandomRarityEntityProvider::Rarity>("Rarity");
}

}  // namespace engine
