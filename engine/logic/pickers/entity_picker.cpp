#include "engine/logic/pickers/entity_picker.h"

#include <fmt/format.h>

#include <algorithm>
#include <ranges>

#include "engine/config/entities/relic_metadata.h"
#include "engine/config/entities/symbol_metadata.h"
#include "engine/config/game_config.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/pickers/relic_picker.h"
#include "engine/config/pickers/symbol_picker.h"
#include "engine/config/tutorial/tutorial_config.h"
#include "engine/config/worlds/world.h"
#include "engine/logic/pickers/entity_pool.h"
#include "engine/logic/pickers/picker_luck.h"
#include "engine/model/player/player.h"
#include "engine/model/run/game.h"
#include "platform/core/function_ref.h"

namespace engine {

using platform::Guid;
using platform::Make;
using platform::Ptr;
using platform::Ref;

namespace {

template <class Entity>
using RarityGroups = platform::OrderedMap<RarityType, std::vector<Ptr<const Entity>>>;

// The weight of an entity within its rarity; empty for one that may not be drawn.
template <class Entity>
using Weigh = platform::FunctionRef<std::optional<float>(const Entity&)>;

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

// Where to look when the chosen rarity has nothing left: downwards, and for a relic then upwards.
std::vector<RarityType> CandidateRarities(RarityType chosen, EntityType type) {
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

std::vector<RarityType> RarerThan(RarityType chosen) {
  std::vector<RarityType> rarer;
  for (const auto& [rarity, name] : platform::NamedValues<RarityType>()) {
    if (rarity > chosen) rarer.push_back(rarity);
  }
  return rarer;
}

// The minimum itself can be drawn even before the run has unlocked it.
void ApplyMinimumRarity(WeightedChanceGenerator<RarityType>& rarities, RarityType minimum) {
  for (WeightedChance<RarityType>& option : rarities.Chances()) {
    if (option.Result <= minimum) option.SetEnabled(option.Result == minimum);
  }
}

Ref<IEntityMetadataReferences> CreateMetadataReferences(const IEntityMetadata& entity) {
  if (entity.Type() == EntityType::Relic) return Make<RelicMetadataReferences>(entity.Id);
  return Make<SymbolMetadataReferences>(entity.Id);
}

}  // namespace

Ref<SymbolMetadataReferences> CopyOfBest(const Inventory& satchel, const Guid& type) {
  Ref<SymbolMetadataReferences> copy = Make<SymbolMetadataReferences>(type);
  const auto worth = [](const SymbolMetadataReferences& it) {
    return std::pair(it.IsUpgraded(), it.BoosterId().has_value());
  };
  for (const Symbol& symbol : satchel.GetSymbols()) {
    const SymbolMetadataReferences& original = symbol.References;
    if (symbol.TypeId() != type || worth(original) <= worth(*copy)) continue;
    copy = Make<SymbolMetadataReferences>(type, original.BoosterId(), original.IsUpgraded());
  }
  return copy;
}

bool FallsShort(const IGameContext& context, float times) {
  const GameStageData& stage = context.Game()->StageData;
  if (stage.CurrentStageSpinNumber == 0) return false;
  const auto lacking = static_cast<float>(GetStageMetadata(context)->GetModifiedCost(context) - stage.Balance);
  const float average = static_cast<float>(stage.Balance) / static_cast<float>(stage.CurrentStageSpinNumber);
  return lacking > average * times * static_cast<float>(stage.RemainingStageSpins);
}

// The drawing of one picker's options.
class EntityPickerService::Generation {
 public:
  Generation(const EntityPickerService& services, const IGameContext& context, const EntityPickEventMetadata& picker,
             const PickerOptions& replaced)
      : _services(services),
        _context(context),
        _picker(picker),
        _replaced(replaced),
        _rarities(services._random, picker.RarityChanceGenerator) {
    if (!picker.IsRerollable) return;  // others only want nothing twice
    for (const auto& option : replaced) _owed.push_back(services._content.GetAnyEntityById(option->EntityId())->Rarity);
    std::ranges::sort(_owed, std::greater());
  }

  PickerOptions GenerateSymbols(const SymbolPickEventMetadata& picker) {
    _services.WeighRarities(_rarities, _context, picker);
    auto pool = GroupByRarity(_services._content.Symbols(), picker.EntityPool, Reserved());
    // Whoever falls short needs what pays now, but no wonder: those are arranged, or paid for with a reroll.
    const bool isShort = FallsShort(_context);
    const auto isUnwanted = [&](const Guid& id) {
      return _context.Game()->PickerGameData.LastHopesOffered.Contains(id) ||
             (isShort && (Config().IsSlow(id) || (Config().IsLastHope(id) && _replaced.empty())));
    };
    LeaveOut(isUnwanted, picker.TotalPickAmount, pool);
    const platform::OrderedSet<Guid> atHome = LeftAtHome();
    LeaveOut([&](const Guid& id) { return atHome.Contains(id); }, 2 * OnePick, pool);
    PickerOptions options = GenerateEntities(
        [&](std::int32_t place, RarityType rarity) { return PickSymbol(picker, place, rarity, pool); });
    if (picker.OffersCopies.value_or(false)) {
      for (auto& option : options) option = CopyOfBest(_context.Game()->Inventory, option->EntityId());
    }
    return options;
  }

  // Luck has no say here: the run's tier has chosen the weights of the rarities already.
  PickerOptions GenerateRelics(const RelicPickEventMetadata& picker) {
    auto pool = GroupByRarity(_services._content.Relics(), RelicPool(picker), Reserved());
    return GenerateEntities([&](std::int32_t, RarityType rarity) {
      const auto relic = PickEntity<RelicEntityMetadata>(
          pool, rarity, [&](const IEntityMetadata& entity) { return WeightOf(entity); });
      if (!relic) ThrowEmptyPool(rarity);
      return Make<RelicMetadataReferences>(relic->Id);
    });
  }

 private:
  std::vector<Guid> RelicPool(const RelicPickEventMetadata& picker) const {
    return RelicPoolQuery::OfRun(_context, _services._content, picker.IsHeroRelicPicker).GetRelicPoolForPicker();
  }

  // What is forced for a place that is predetermined is never used.
  template <class Draw>
  PickerOptions GenerateEntities(Draw draw) {
    // Validation cannot see what a save holds, or what an item computes.
    const std::int32_t places = std::min(_picker.TotalPickAmount, EntityPickEventMetadata::MaxPickAmount);
    if (places < _picker.TotalPickAmount) {
      _services._debug.Log(fmt::format("A picker of {} options is cut to {}", _picker.TotalPickAmount, places),
                           DebugMessageType::Error);
    }
    // Whoever pays for a reroll gets other cards in place of these, too.
    const std::ptrdiff_t predetermined = _replaced.empty() ? std::ssize(_picker.PredeterminedEntityIds) : 0;
    PickerOptions options;
    for (std::int32_t place = 0; place < places; ++place) {
      if (place < predetermined) {
        options.push_back(
            CreateMetadataReferences(*_services._content.GetAnyEntityById(_picker.PredeterminedEntityIds[place])));
      } else {
        options.push_back(draw(place, GetChosenRarity(place)));
      }
    }
    return options;
  }

  RarityType GetChosenRarity(std::int32_t place) {
    const RarityType chosen =
        place < std::ssize(_picker.ForceRarities) ? _picker.ForceRarities[place] : _rarities.GenerateWeightedResult();
    if (_owed.empty()) return chosen;
    // Nobody pays for a reroll to get plainer cards.
    auto matched = std::ranges::find_if(_owed, [&](RarityType owed) { return owed <= chosen; });
    if (matched == _owed.end()) --matched;
    const RarityType owed = *matched;
    _owed.erase(matched);
    return std::max(chosen, owed);
  }

  Ref<SymbolMetadataReferences> PickSymbol(const SymbolPickEventMetadata& picker, std::int32_t place, RarityType rarity,
                                           RarityGroups<SymbolEntityMetadata>& pool) {
    const bool isBoosted = place < std::ssize(picker.ForcedBoosterIds);
    const bool isUpgraded = ShouldSpawnUpgradedSymbol(picker, place);
    constexpr float WeightOfAHope = 0.1f;  // else they would be no wonder when one is needed
    constexpr float WeightOfTheUnloved = 0.3f;
    const auto weigh = [&](const SymbolEntityMetadata& symbol) {
      return HeroSymbolsLuckModifer(symbol, WeightOf(symbol)) * (Config().IsLastHope(symbol.Id) ? WeightOfAHope : 1) *
             (IsPassedOver(symbol.Id) ? WeightOfTheUnloved : 1);
    };
    const auto weighIfFit = [&](const SymbolEntityMetadata& symbol) -> std::optional<float> {
      if ((isBoosted && !symbol.IsBoostable) || (isUpgraded && !symbol.IsUpgradable())) return std::nullopt;
      return weigh(symbol);
    };

    auto symbol = PickEntity<SymbolEntityMetadata>(pool, rarity, weighIfFit);
    if (!symbol) {
      // Anything is better than no option: this pool is whole for every place, and all of it will do.
      _services._debug.Log("using fallback entity pool for type Symbol", DebugMessageType::Warning);
      auto fallback = GroupByRarity(_services._content.Symbols(), picker.FallbackEntityPool, {});
      symbol = PickEntity<SymbolEntityMetadata>(fallback, rarity, weigh);
    }
    if (!symbol) ThrowEmptyPool(rarity);
    const auto isOfItsKind = [&](const Guid& id) { return Config().AreOfOneKind(symbol->Id, id); };
    LeaveOut(isOfItsKind, /*places=*/picker.TotalPickAmount - place - 1, pool);
    return Make<SymbolMetadataReferences>(symbol->Id, std::nullopt, isUpgraded);
  }

  const EntityPickConfig& Config() const { return *_services._content.GameConfig().EntityPick; }

  // Of what suits any satchel, each run lacks a third, and the next run another: else all would offer the same.
  platform::OrderedSet<Guid> LeftAtHome() const {
    constexpr std::uint32_t Turns = 3;
    platform::OrderedSet<Guid> left;
    platform::EnumerationMap<RarityType, std::uint32_t> seen;
    for (const auto& [id, symbol] : _services._content.Symbols()) {
      if (!symbol->AppearsInPicker || NeedsCompany(*symbol->Components)) continue;
      if ((seen[symbol->Rarity]++ + _context.Player()->Progress.StatisticsTracker.GamesPlayed) % Turns == 0)
        left.Add(id);
    }
    return left;
  }

  // Where there are others for all places. Some pickers have but a few to choose from.
  static void LeaveOut(platform::FunctionRef<bool(const Guid&)> isMeant, std::int32_t places,
                       RarityGroups<SymbolEntityMetadata>& pool) {
    const auto isLeftOut = [&](const auto& symbol) { return isMeant(symbol->Id); };
    for (auto& [rarity, group] : pool) {
      if (std::ssize(group) - std::ranges::count_if(group, isLeftOut) >= places) std::erase_if(group, isLeftOut);
    }
  }

  bool ShouldSpawnUpgradedSymbol(const SymbolPickEventMetadata& picker, std::int32_t place) const {
    return place < picker.ForceUpgraded ||
           (!IsInTutorial(_context) && _services._random.Chance01(picker.UpgradeSpawnChance));
  }

  // Takes the entity out of the pool unless the picker allows duplicates. Absent when no candidate rarity has one.
  template <class Entity>
  Ptr<const Entity> PickEntity(RarityGroups<Entity>& pool, RarityType chosen, Weigh<Entity> weigh) const {
    Ptr<const Entity> entity = PickAnother(pool, chosen, weigh);
    if (!entity) entity = PickAny(pool, chosen, weigh);
    if (entity && !_picker.AllowDuplicates) std::erase(pool[entity->Rarity], entity);  // it may be there more than once
    return entity;
  }

  static constexpr std::ptrdiff_t OnePick = 3;

  // Nobody wants to see the same cards again while there are others as rare, and the longer they stay away, the better.
  Ptr<const SymbolEntityMetadata> PickAnother(const RarityGroups<SymbolEntityMetadata>& pool, RarityType chosen,
                                              Weigh<SymbolEntityMetadata> weigh) const {
    const std::ptrdiff_t enough = EnoughOf(std::ssize(FindUnseen(pool, chosen, 0, weigh)));
    for (std::ptrdiff_t remembered = std::ssize(Offered()); remembered > 0; remembered -= OnePick) {
      const auto others = FindUnseen(pool, chosen, remembered, weigh);
      if (std::ssize(others) >= enough) return PickEntityFromPool(others, weigh);
    }
    if (_replaced.empty()) return nullptr;
    // Whoever pays for others rather gets a rarer one than the same again.
    std::vector<RarityType> rarities = RarerThan(chosen);
    rarities.insert(rarities.begin(), chosen);
    return PickUnseen(pool, rarities, 0, weigh);
  }

  // There are few relics, so that none comes again before the others counts for more than how rare it is.
  Ptr<const RelicEntityMetadata> PickAnother(const RarityGroups<RelicEntityMetadata>& pool, RarityType chosen,
                                             Weigh<RelicEntityMetadata> weigh) const {
    const std::vector<RarityType> rarities = CandidateRarities(chosen, EntityType::Relic);
    const auto count = [&](std::ptrdiff_t remembered) {
      std::ptrdiff_t unseen = 0;
      for (const RarityType rarity : rarities) unseen += std::ssize(FindUnseen(pool, rarity, remembered, weigh));
      return unseen;
    };
    const std::ptrdiff_t latest = std::ssize(Offered());
    if (const auto fresh = PickUnseen(pool, rarities, latest, weigh)) return fresh;
    const std::ptrdiff_t enough = EnoughOf(count(0));
    std::ptrdiff_t remembered = latest;
    while (remembered > 0 && count(remembered) < enough) remembered -= OnePick;
    return PickUnseen(pool, rarities, remembered, weigh);
  }

  // To choose from, so that those which came together the last time don't do so again.
  static std::ptrdiff_t EnoughOf(std::ptrdiff_t all) { return std::clamp<std::ptrdiff_t>(all / 2, 1, 2 * OnePick); }

  // Of the first of these rarities that has one.
  template <class Entity>
  Ptr<const Entity> PickUnseen(const RarityGroups<Entity>& pool, const std::vector<RarityType>& rarities,
                               std::ptrdiff_t remembered, Weigh<Entity> weigh) const {
    for (const RarityType rarity : rarities) {
      const auto others = FindUnseen(pool, rarity, remembered, weigh);
      if (!others.empty()) return PickEntityFromPool(others, weigh);
    }
    return nullptr;
  }

  template <class Entity>
  std::vector<Ptr<const Entity>> FindUnseen(const RarityGroups<Entity>& pool, RarityType rarity,
                                            std::ptrdiff_t remembered, Weigh<Entity> weigh) const {
    std::vector<Ptr<const Entity>> unseen;
    if (const auto* const group = pool.Find(rarity)) {
      std::ranges::copy_if(*group, std::back_inserter(unseen), [&](const Ptr<const Entity> entity) {
        return weigh(*entity) && !WasOffered(entity->Id, remembered);
      });
    }
    return unseen;
  }

  template <class Entity>
  Ptr<const Entity> PickAny(const RarityGroups<Entity>& pool, RarityType chosen, Weigh<Entity> weigh) const {
    for (const RarityType rarity : CandidateRarities(chosen, _picker.EntityType())) {
      const auto* const group = pool.Find(rarity);
      if (!group || group->empty()) continue;
      try {
        return PickEntityFromPool(*group, weigh);
      } catch (const platform::Exception& exception) {
        _services._debug.Log(exception);
      }
    }
    return nullptr;
  }

  // Draws even when none of the group may be drawn, and throws then.
  template <class Entity>
  Ptr<const Entity> PickEntityFromPool(const std::vector<Ptr<const Entity>>& group, Weigh<Entity> weigh) const {
    WeightedChanceGenerator<Ptr<const Entity>> generator(_services._random);
    for (const Ptr<const Entity> entity : group) {
      const std::optional<float> weight = weigh(*entity);
      if (!weight) continue;
      const WeightedChance option(*weight, entity);
      generator.AddChance(option);
    }
    return generator.GenerateWeightedResult();
  }

  bool IsReplaced(const Guid& id) const {
    return std::ranges::any_of(_replaced, [&](const auto& option) { return option->EntityId() == id; });
  }

  // The latest last. Symbols are remembered for a part of a run, and relics from run to run.
  const std::vector<Guid>& Offered() const {
    return _picker.EntityType() == EntityType::Relic ? _context.Player()->RelicData.Offered
                                                     : _context.Game()->PickerGameData.SymbolsOfferedLately;
  }

  // Among the latest so many, or for what a reroll replaces.
  bool WasOffered(const Guid& id, std::ptrdiff_t remembered) const {
    const auto latest = Offered() | std::views::reverse | std::views::take(std::max<std::ptrdiff_t>(remembered, 0));
    return IsReplaced(id) || std::ranges::count(latest, id) > 0;
  }

  // Again and again, in whatever run.
  bool IsPassedOver(const Guid& id) const {
    constexpr std::int64_t Often = 8;
    const auto* const met = _context.Player()->Progress.StatisticsTracker.EntitiesStatistics.Find(id);
    return met && met->AppearedInPickerAmount >= Often * (met->SelectedInPickerAmount + 1);
  }

  float WeightOf(const IEntityMetadata& entity) const {
    return _services._luck.CalculateIndividualEntityLuck(*_context.Player(), entity.Id) + 1;
  }

  float HeroSymbolsLuckModifer(const SymbolEntityMetadata& symbol, float weight) const {
    return symbol.HeroPoolType ? weight * Config().HeroSymbolsSpawnChanceMultiplier : weight;
  }

  const platform::OrderedSet<Guid>& Reserved() const {
    return _context.Game()->PickerGameData.ReservedByPickersEntityIds;
  }

  [[noreturn]] void ThrowEmptyPool(RarityType rarity) const {
    throw EmptyEntityPoolException(fmt::format("Failed to pick entity of type {0} with rarity {1}",
                                               platform::ToString(_picker.EntityType()), platform::ToString(rarity)));
  }

  const EntityPickerService& _services;
  const IGameContext& _context;
  const EntityPickEventMetadata& _picker;
  const PickerOptions& _replaced;
  WeightedChanceGenerator<RarityType> _rarities;
  std::vector<RarityType> _owed;  // of what is replaced, for the places that are left; the rarest first
};

PickerOptions EntityPickerService::GeneratePicks(const IGameContext& context, const EntityPickEventMetadata& picker,
                                                 const PickerOptions& replaced) const {
  Generation generation(*this, context, picker, replaced);
  if (const auto symbols = platform::As<const SymbolPickEventMetadata>(picker)) {
    return generation.GenerateSymbols(*symbols);
  }
  if (const auto relics = platform::As<const RelicPickEventMetadata>(picker)) return generation.GenerateRelics(*relics);
  _debug.Log("Unsupported entity type " + platform::ToString(picker.EntityType()), DebugMessageType::Warning);
  return {};
}

void EntityPickerService::WeighRarities(WeightedChanceGenerator<RarityType>& rarities, const IGameContext& context,
                                        const SymbolPickEventMetadata& picker) const {
  _luck.StripLockedRarities(*context.Game(), rarities, EntityType::Symbol);
  if (picker.MinimumPickRarity) ApplyMinimumRarity(rarities, *picker.MinimumPickRarity);
  _luck.ApplyLuckModifierOnWeightGenerator(rarities, _luck.SymbolLuckModifier(context, picker));
}

double EntityPickerService::ChanceOf(RarityType rarity, const IGameContext& context,
                                     const SymbolPickEventMetadata& picker) const {
  WeightedChanceGenerator<RarityType> rarities(_random, picker.RarityChanceGenerator);
  WeighRarities(rarities, context, picker);
  double all = 0, rare = 0;
  for (const WeightedChance<RarityType>& option : rarities.Chances()) {
    if (!option.Enabled()) continue;
    all += option.Chance();
    if (option.Result >= rarity) rare += option.Chance();
  }
  return all > 0 ? rare / all : 0;
}

}  // namespace engine
