/*
 * Draws the options that a picker offers, as references to symbols or relics. GeneratePicks
 * creates one Generation per call and chooses the path by the picker's type. That path prepares
 * the rarity weights and a pool grouped by rarity, then GenerateEntities fills the places in
 * order: predetermined entities first, then draws of a rarity followed by an entity of that
 * rarity. The pool is shared by all places of the call, so taking an entity out of it is what
 * prevents duplicates. When a rarity has nothing to give, other rarities are tried, and symbols
 * also have a fallback pool before an exception is thrown.
 */
#include "engine/logic/pickers/entity_picker.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/config/entities/relic_metadata.h"
#include "engine/config/entities/symbol_metadata.h"
#include "engine/config/game_config.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/pickers/relic_picker.h"
#include "engine/config/pickers/symbol_picker.h"
#include "engine/config/tutorial/tutorial_config.h"
#include "engine/logic/pickers/picker_luck.h"
#include "engine/model/run/game.h"
#include "platform/core/function_ref.h"

namespace engine {

using platform::Guid;
using platform::Make;
using platform::Ptr;
using platform::Ref;

namespace {

// The groups hold pointers to the content's records, so erasing from a group never changes the
// content.
template <class Entity>
using RarityGroups = platform::OrderedMap<RarityType, std::vector<Ptr<const Entity>>>;

// Returns the weight of an entity within its rarity, or nothing if it must not be drawn.
template <class Entity>
using Weigh = platform::FunctionRef<std::optional<float>(const Entity&)>;

// Ids without a record are skipped silently, as are entities that don't appear in pickers or are
// left out. An id listed twice is added twice and so has two chances to be drawn.
template <class Entity>
RarityGroups<Entity> GroupByRarity(const GameMetadataController::Index<Entity>& records, std::span<const Guid> ids,
                                   const platform::OrderedSet<Guid>& leftOut) {
  RarityGroups<Entity> groups;
  for (const Guid& id : ids) {
    const Ref<const Entity>* const entity = records.Find(id);
    if (entity && (*entity)->AppearsInPicker && !leftOut.Contains(id)) groups[(*entity)->Rarity].push_back(*entity);
  }
  return groups;
}

// The rarities to try, in order: the chosen one, the lower ones and, for relics, then the higher ones.
std::vector<RarityType> CandidateRarities(RarityType chosen, EntityType type) {
  // Lower rarities are inserted at the front, which reverses them. For ascending rarities A, B, C
  // and D with C chosen, the result is C, B, A, and for relics D follows at the end.
  std::vector<RarityType> candidates;
  for (const auto& [rarity, name] : platform::NamedValues<RarityType>()) {
    if (rarity <= chosen) {
      candidates.insert(candidates.begin(), rarity);
    } else if (type == EntityType::Relic) {
      candidates.push_back(rarity);
    }
  }
  return candidates;
}

// The minimum rarity can be drawn even if the run has not unlocked it yet.
void ApplyMinimumRarity(WeightedChanceGenerator<RarityType>& rarities, RarityType minimum) {
  // Rarities below the minimum are switched off and the minimum itself is switched on, while
  // higher ones keep their state. With B as the minimum and C locked, B is left as the lowest
  // option and C stays locked.
  for (WeightedChance<RarityType>& option : rarities.Chances()) {
    if (option.Result <= minimum) option.SetEnabled(option.Result == minimum);
  }
}

// Every type other than a relic gets a symbol reference, so a new entity type needs its own branch
// here.
Ref<IEntityMetadataReferences> CreateMetadataReferences(const IEntityMetadata& entity) {
  if (entity.Type() == EntityType::Relic) return Make<RelicMetadataReferences>(entity.Id);
  return Make<SymbolMetadataReferences>(entity.Id);
}

}  // namespace

// Draws the options of one picker.
class EntityPickerService::Generation {
 public:
  Generation(const EntityPickerService& services, const IGameContext& context, const EntityPickEventMetadata& picker)
      : _services(services),
        _context(context),
        _picker(picker),
        _rarities(services._random, picker.RarityChanceGenerator) {}

  PickerOptions GenerateSymbols(const SymbolPickEventMetadata& picker) {
    const PickerLuckModifiersController& luck = _services._luck;
    // The order matters: the minimum rarity must come after the locks, or they could switch it off
    // again. Luck comes last and so works on the final choice of rarities.
    luck.StripLockedRarities(*_context.Game(), _rarities, EntityType::Symbol);
    if (picker.MinimumPickRarity) ApplyMinimumRarity(_rarities, *picker.MinimumPickRarity);
    luck.ApplyLuckModifierOnWeightGenerator(_rarities, luck.SymbolLuckModifier(_context, picker));
    // Built once for all places, so that a symbol drawn for one place is missing for the next.
    auto pool = GroupByRarity(_services._content.Symbols(), picker.EntityPool, Reserved());
    return GenerateEntities(
        [&](std::int32_t place, RarityType rarity) { return PickSymbol(picker, place, rarity, pool); });
  }

  // Luck is not applied, because the run's luck tier has already chosen the weights of the rarities.
  PickerOptions GenerateRelics(const RelicPickEventMetadata& picker) {
    const GameMetadataController& content = _services._content;
    // The ids come from the run's relic pool and not from the picker, which only says whether it
    // is a hero relic picker.
    const auto ids = RelicPoolQuery::OfRun(_context, content, picker.IsHeroRelicPicker).GetRelicPoolForPicker();
    auto pool = GroupByRarity(content.Relics(), ids, Reserved());
    return GenerateEntities([&](std::int32_t, RarityType rarity) {
      // Every relic gets a weight, so none in the pool is refused. PickRelic failures therefore
      // mean that the pool has run out.
      const auto relic = PickEntity<RelicEntityMetadata>(
          pool, rarity, [&](const IEntityMetadata& entity) { return WeightOf(entity); });
      // Relics have no fallback pool, but all rarities have been tried by now, higher ones
      // included.
      if (!relic) ThrowEmptyPool(rarity);
      return Make<RelicMetadataReferences>(relic->Id);
    });
  }

 private:
  // Forced rarities and boosters for predetermined places are not used.
  template <class Draw>
  PickerOptions GenerateEntities(Draw draw) {
    // Validation cannot check pickers that come from a save or that an item computes.
    const std::int32_t places = std::min(_picker.TotalPickAmount, EntityPickEventMetadata::MaxPickAmount);
    // With a limit of 5, a picker of 8 options gives 5 and logs an error. The picker itself is not
    // changed.
    if (places < _picker.TotalPickAmount) {
      _services._debug.Log(fmt::format("A picker of {} options is cut to {}", _picker.TotalPickAmount, places),
                           DebugMessageType::Error);
    }
    PickerOptions options;
    // An amount of zero or less gives an empty list.
    for (std::int32_t place = 0; place < places; ++place) {
      // With two predetermined ids and three options, places 0 and 1 are fixed and only place 2 is
      // drawn. Fixed places use no random draw and leave the pool as it is.
      if (place < std::ssize(_picker.PredeterminedEntityIds)) {
        options.push_back(
            CreateMetadataReferences(*_services._content.GetAnyEntityById(_picker.PredeterminedEntityIds[place])));
      } else {
        options.push_back(draw(place, GetChosenRarity(place)));
      }
    }
    return options;
  }

  // A forced rarity is taken as it is, regardless of locks, the minimum rarity and luck, and
  // without a random draw.
  RarityType GetChosenRarity(std::int32_t place) {
    return place < std::ssize(_picker.ForceRarities) ? _picker.ForceRarities[place]
                                                     : _rarities.GenerateWeightedResult();
  }

  Ref<SymbolMetadataReferences> PickSymbol(const SymbolPickEventMetadata& picker, std::int32_t place, RarityType rarity,
                                           RarityGroups<SymbolEntityMetadata>& pool) {
    // The booster itself is not added here. This only makes sure that the symbol can take the one
    // that BoosterGeneratorService later adds at the same place.
    const bool isBoosted = place < std::ssize(picker.ForcedBoosterIds);
    // Decided before the symbol is drawn, because it limits which symbols fit.
    const bool isUpgraded = ShouldSpawnUpgradedSymbol(picker, place);
    const auto weigh = [&](const SymbolEntityMetadata& symbol) {
      return HeroSymbolsLuckModifer(symbol, WeightOf(symbol));
    };
    const auto weighIfFit = [&](const SymbolEntityMetadata& symbol) -> std::optional<float> {
      if ((isBoosted && !symbol.IsBoostable) || (isUpgraded && !symbol.IsUpgradable())) return std::nullopt;
      return weigh(symbol);
    };

    auto symbol = PickEntity<SymbolEntityMetadata>(pool, rarity, weighIfFit);
    if (!symbol) {
      // Any option is better than none. So the fallback pool is complete again for each place, and every symbol in it
      // is allowed.
      _services._debug.Log("using fallback entity pool for type Symbol", DebugMessageType::Warning);
      // The empty set lets reserved symbols back in. Only those that don't appear in pickers are
      // still left out.
      auto fallback = GroupByRarity(_services._content.Symbols(), picker.FallbackEntityPool, {});
      symbol = PickEntity<SymbolEntityMetadata>(fallback, rarity, weigh);
    }
    if (!symbol) ThrowEmptyPool(rarity);
    return Make<SymbolMetadataReferences>(symbol->Id, std::nullopt, isUpgraded);
  }

  bool ShouldSpawnUpgradedSymbol(const SymbolPickEventMetadata& picker, std::int32_t place) const {
    // ForceUpgraded is a count: with 2, places 0 and 1 are upgraded without a roll. Other places
    // roll, except in the tutorial.
    return place < picker.ForceUpgraded ||
           (!IsInTutorial(_context) && _services._random.Chance01(picker.UpgradeSpawnChance));
  }

  // Removes the entity from the pool unless the picker allows duplicates. Returns nothing when no candidate rarity has
  // one left.
  template <class Entity>
  Ptr<const Entity> PickEntity(RarityGroups<Entity>& pool, RarityType chosen, Weigh<Entity> weigh) const {
    for (const RarityType rarity : CandidateRarities(chosen, _picker.EntityType())) {
      auto* const group = pool.Find(rarity);
      // A group can be missing from the start or have been emptied by earlier places.
      if (!group || group->empty()) continue;
      try {
        const Ptr<const Entity> entity = PickEntityFromPool(*group, weigh);
        if (!_picker.AllowDuplicates) std::erase(*group, entity);  // removes all copies
        return entity;
      } catch (const platform::Exception& exception) {
        // An exception here means that the group had no entity to give, for example because none
        // could be upgraded. It is logged, and the next rarity gets its turn.
        _services._debug.Log(exception);
      }
    }
    return nullptr;
  }

  // Takes a draw even if no entity of the group is allowed, and throws in that case.
  template <class Entity>
  Ptr<const Entity> PickEntityFromPool(const std::vector<Ptr<const Entity>>& group, Weigh<Entity> weigh) const {
    // Built for each draw, because the weights and the allowed entities can differ from place to
    // place.
    WeightedChanceGenerator<Ptr<const Entity>> generator(_services._random);
    for (const Ptr<const Entity> entity : group) {
      const std::optional<float> weight = weigh(*entity);
      if (!weight) continue;
      const WeightedChance option(*weight, entity);
      generator.AddChance(option);
    }
    return generator.GenerateWeightedResult();
  }

  // The added 1 is the base weight, so an entity without luck can still be drawn. A luck of 0.5
  // gives a weight of 1.5.
  float WeightOf(const IEntityMetadata& entity) const {
    return _services._luck.CalculateIndividualEntityLuck(*_context.Player(), entity.Id) + 1;
  }

  // Applies on top of the entity's luck: a weight of 1.5 with a multiplier of 2 becomes 3. Symbols
  // without a hero pool keep their weight.
  float HeroSymbolsLuckModifer(const SymbolEntityMetadata& symbol, float weight) const {
    return symbol.HeroPoolType ? weight * _services._content.GameConfig().EntityPick->HeroSymbolsSpawnChanceMultiplier
                               : weight;
  }

  // Applies to the main pools of symbols and relics alike, but not to predetermined entities.
  const platform::OrderedSet<Guid>& Reserved() const {
    return _context.Game()->PickerGameData.ReservedByPickersEntityIds;
  }

  // The message names the rarity that was chosen first, although others have been tried as well.
  [[noreturn]] void ThrowEmptyPool(RarityType rarity) const {
    throw EmptyEntityPoolException(fmt::format("Failed to pick entity of type {0} with rarity {1}",
                                               platform::ToString(_picker.EntityType()), platform::ToString(rarity)));
  }

  // These references point to objects of the caller, so a Generation must not outlive the
  // GeneratePicks call that creates it.
  const EntityPickerService& _services;
  const IGameContext& _context;
  const EntityPickEventMetadata& _picker;
  WeightedChanceGenerator<RarityType> _rarities;
};

PickerOptions EntityPickerService::GeneratePicks(const IGameContext& context,
                                                 const EntityPickEventMetadata& picker) const {
  Generation generation(*this, context, picker);
  if (const auto symbols = platform::As<const SymbolPickEventMetadata>(picker)) {
    return generation.GenerateSymbols(*symbols);
  }
  if (const auto relics = platform::As<const RelicPickEventMetadata>(picker)) return generation.GenerateRelics(*relics);
  // An unknown kind of picker gives an empty list and a warning, not an exception, so callers must
  // be able to handle a result without options.
  _debug.Log("Unsupported entity type " + platform::ToString(picker.EntityType()), DebugMessageType::Warning);
  return {};
}

}  // namespace engine
