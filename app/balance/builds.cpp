/*
 * Looks for the strongest combinations by random hill climbing. MeasureBuilds starts 96 climbs,
 * each with its own seed. A climb puts a run into the seventh stage, fills a satchel at random and
 * tries one swap after the other, keeping what gathers more coins. The satchels are then sorted by
 * what they gather, and the best ones are listed by name.
 */
#include <fmt/format.h>

#include <algorithm>
#include <map>
#include <random>
#include <ranges>

#include "app/balance/laboratory.h"
#include "app/balance/measures.h"
#include "app/balance/report.h"
#include "engine/config/entities/relic_metadata.h"
#include "engine/config/entities/symbol_metadata.h"
#include "engine/config/worlds/world.h"
#include "engine/logic/spin/entity_factory.h"
#include "engine/logic/spin/generation/placement_components.h"

namespace app {

using namespace engine;

namespace {

// Counted from 1. The run itself counts from 0, so the constructor sets the index 6, and 4 spins a
// stage make 28 spins in total.
constexpr int Stage = 7;
// These make 26 symbols. The counts hold for the whole climb, because a symbol is only swapped for
// one of the same rarity.
constexpr std::pair<RarityType, int> Symbols[] = {
    {RarityType::Legendary, 2}, {RarityType::Epic, 7}, {RarityType::Rare, 9}, {RarityType::Common, 8}};

struct Satchel {
  std::vector<SymbolMetadataReferences> Symbols;
  std::vector<platform::Guid> Relics;
  // In multiples of the stage's cost: 1 pays the toll exactly, 2.5 pays it two and a half times.
  double Tolls = 0;  // that all spins of the stage gather
};

// Swaps one thing after the other for whatever earns more, as no player could, and so finds what goes too well
// together.
class Climber {
 public:
  // Builds the pools to draw from, then moves the fresh run to the stage. The same seed drives the
  // run and the dice of the swaps.
  Climber(TrialEngine& engine, std::uint32_t seed) : _engine(engine), _dice(seed) {
    BeginSingleRun(engine, {}, seed);
    for (const auto& [id, symbol] : engine.Content().Symbols()) {
      const EntityGameComponentController& components = symbol->GetComponents(/*isUpgraded=*/false);
      // Two of those never meet.
      const bool isAlone = components.Has<AlwaysOnBoardComponent>(true) || components.Has<OnePerGameComponent>(true);
      // Sorted by rarity, so that SwapSymbol finds equals at once.
      if (symbol->AppearsInPicker && !isAlone) _symbols[symbol->Rarity].push_back(id);
    }
    // A relic that names no hero counts as one of the starting hero's.
    for (const auto& [id, relic] : engine.Content().Relics()) {
      if (relic->AppearsInPicker && relic->HeroType.value_or(HeroType::StartingHero) == HeroType::StartingHero)
        _relics.push_back(id);
    }
    // The index is set first, because the board size is then read from the metadata of the stage
    // that the run is in.
    Game& run = engine.Game();
    run.StageData.StageMetaDataIndex = run.GameSessionData.StagesCompleted = Stage - 1;
    run.GameSessionData.TotalAmountOfSpins = 4 * Stage;
    run.BoardSize = *GetStageMetadata(engine.Context())->BoardSize;
  }

  Satchel Climb() {
    constexpr int Steps = 200, RelicsByThen = 3;
    Satchel satchel;
    for (const auto& [rarity, count] : Symbols) {
      // Every other symbol is upgraded, from the first on: 1 Legendary, 4 Epic, 5 Rare and 4
      // Common ones, so 14 of 26.
      for (int i = 0; i < count; ++i)
        satchel.Symbols.emplace_back(Draw(_symbols[rarity]), std::nullopt, /*isUpgraded=*/i % 2 == 0);
    }
    // Sampling never takes the same element twice, so the relics differ from each other.
    std::ranges::sample(_relics, std::back_inserter(satchel.Relics), RelicsByThen, _dice);
    satchel.Tolls = TollsOf(satchel, /*tries=*/12);
    for (int step = 0; step < Steps; ++step) {
      Satchel other = satchel;
      // Of 200 steps, 20 try another relic and 180 another symbol.
      step % 10 == 0 ? SwapRelic(other) : SwapSymbol(other);
      other.Tolls = TollsOf(other, /*tries=*/12);
      if (other.Tolls > satchel.Tolls) satchel = std::move(other);
    }
    // Twelve tries are a rough measure, and keeping the highest of many rough figures favours
    // lucky ones. So the winner is measured afresh, with more tries, before it is reported.
    satchel.Tolls = TollsOf(satchel, /*tries=*/100);
    return satchel;
  }

 private:
  // The list must not be empty, since its size is the divisor.
  platform::Guid Draw(const std::vector<platform::Guid>& from) { return from[_dice() % from.size()]; }

  // Leaves the satchel as it is if the relic drawn is in it already.
  void SwapRelic(Satchel& satchel) {
    const platform::Guid relic = Draw(_relics);
    if (std::ranges::count(satchel.Relics, relic) == 0) satchel.Relics[_dice() % satchel.Relics.size()] = relic;
  }

  // Keeps the rarity and the upgrade of the symbol that goes. A Common symbol may be owned up to
  // four times, any other twice; beyond that nothing is swapped.
  void SwapSymbol(Satchel& satchel) {
    SymbolMetadataReferences& symbol = satchel.Symbols[_dice() % satchel.Symbols.size()];
    const RarityType rarity = _engine.Content().GetSymbolById(symbol.EntityId())->Rarity;
    const platform::Guid other = Draw(_symbols[rarity]);
    const auto owned = std::ranges::count(satchel.Symbols, other, &SymbolMetadataReferences::EntityId);
    if (owned < (rarity == RarityType::Common ? 4 : 2))
      symbol = SymbolMetadataReferences(other, std::nullopt, symbol.IsUpgraded());
  }

  // Replaces the whole inventory by the satchel, has the engine play the stage's number of spins,
  // and divides the coins by the cost. Each call draws a new seed, so two satchels are not
  // compared on the same luck.
  double TollsOf(const Satchel& satchel, int tries) {
    const auto own = [&](const GameContext& context) {
      context.Game()->Inventory.Symbols().clear();
      context.Game()->Inventory.Relics().clear();
      auto& factory = context.Container().GetInstance<EntityFactory>();
      for (const platform::Guid& relic : satchel.Relics) factory.Create(context, RelicMetadataReferences(relic));
      for (const SymbolMetadataReferences& symbol : satchel.Symbols) factory.Create(context, symbol);
    };
    const StageMetadata& stage = *GetStageMetadata(_engine.Context());
    const double coins = _engine.GainAfter(own, stage.Spins, tries, static_cast<std::int32_t>(_dice() % 1'000'000));
    return coins / static_cast<double>(stage.Cost);
  }

  TrialEngine& _engine;
  std::mt19937 _dice;
  std::map<RarityType, std::vector<platform::Guid>> _symbols;
  std::vector<platform::Guid> _relics;
};

// Relics come first, then symbols by name, with a number only if there are several, as in "Crown,
// 2 Swan".
std::string NamesIn(const Satchel& satchel, const GameMetadataController& content) {
  std::vector<std::string> names;
  for (const platform::Guid& relic : satchel.Relics) names.push_back(content.GetRelicById(relic)->Name);
  std::map<std::string, int> symbols;
  for (const SymbolMetadataReferences& symbol : satchel.Symbols)
    ++symbols[content.GetSymbolById(symbol.EntityId())->Name];
  for (const auto& [name, count] : symbols) names.push_back(count > 1 ? fmt::format("{} {}", count, name) : name);
  return fmt::format("  {}", fmt::join(names, ", "));
}

}  // namespace

// Good runs come close to the best satchels that there are, and shouldn't outgrow every toll.
void MeasureBuilds(Laboratory& lab, Report& report) {
  report.Title(fmt::format("Tolls that the best of all satchels gather in stage {}", Stage));
  auto satchels = lab.Repeat(96, [](TrialEngine& engine, std::uint32_t seed) { return Climber(engine, seed).Climb(); });
  // From the highest down, so that the front is the best. With 96 satchels, the index 96 / 10 = 9
  // is the tenth.
  std::ranges::sort(satchels, std::greater(), &Satchel::Tolls);
  report.Row("the best", satchels.front().Tolls, Aim{0, 8});
  report.Row("the tenth of them", satchels[satchels.size() / 10].Tolls, Aim{0, 4});
  report.Row("half of them", satchels[satchels.size() / 2].Tolls);
  for (const Satchel& satchel : satchels | std::views::take(8))
    report.Row(NamesIn(satchel, lab.Content()), satchel.Tolls);
}

}  // namespace app
