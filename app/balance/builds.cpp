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
#include "engine/model/run/input_states.h"
#include "simulation/run_player.h"

namespace app {

using namespace engine;

namespace {

struct Build {
  std::vector<std::pair<platform::Guid, bool>> Symbols;
  std::vector<platform::Guid> Relics;
  double Tolls = 0;
};

class Climber {
 public:
  Climber(TrialEngine& engine, std::uint32_t seed) : _engine(engine), _dice(seed) {
    BeginSingleRun(engine, {}, seed);
    for (const auto& [id, symbol] : engine.Content().Symbols()) {
      static const std::vector<std::string> once = {"Sloe Gin", "Royal Barge", "Old Sampler",  "Marsh Gas",
                                                    "Chandler", "Beacon",      "Drowned Bell", "Bitter Draught",
                                                    "Tinker",   "Fine Print"};
      if (symbol->AppearsInPicker && std::ranges::count(once, symbol->Name) == 0) _pool[symbol->Rarity].push_back(id);
    }
    for (const auto& [id, relic] : engine.Content().Relics()) {
      if (relic->AppearsInPicker && (!relic->HeroType || *relic->HeroType == HeroType::StartingHero))
        _relics.push_back(id);
    }
  }

  Build Climb(int stage) {
    Game& run = _engine.Game();
    while (run.InputQueue.TryProgressToNextState()) {
    }
    run.StageData.StageMetaDataIndex = stage - 1;
    run.GameSessionData.StagesCompleted = stage - 1;
    run.GameSessionData.TotalAmountOfSpins = 4 * stage;
    const StageMetadata& paid = *GetStageMetadata(_engine.Context());
    run.StageData.RemainingStageSpins = paid.Spins;
    run.BoardSize = {6, 5};
    Build build;
    const std::pair<RarityType, int> counts[] = {{RarityType::Legendary, std::atoi(std::getenv("LEG"))},
                                                 {RarityType::Epic, 7},
                                                 {RarityType::Rare, 9},
                                                 {RarityType::Common, 9}};
    for (const auto& [rarity, count] : counts)
      for (int i = 0; i < count; ++i) build.Symbols.emplace_back(Draw(_pool[rarity]), i % 2 == 0);
    std::vector<platform::Guid> relics = _relics;
    std::ranges::shuffle(relics, _dice);
    relics.resize(3);
    build.Relics = relics;
    double best = Worth(build, 12, 1);
    for (int step = 0; step < 200; ++step) {
      Build other = build;
      auto& [symbol, isUpgraded] = other.Symbols[_dice() % other.Symbols.size()];
      symbol = _dice() % 3 ? Draw(_pool[_engine.Content().GetSymbolById(symbol)->Rarity]) : SameAsOther(other, symbol);
      if (step % 10 == 0) {
        const platform::Guid relic = Draw(_relics);
        if (std::ranges::count(other.Relics, relic) == 0) other.Relics[_dice() % 3] = relic;
      }
      if (std::ranges::count(other.Symbols, symbol, &std::pair<platform::Guid, bool>::first) >
          (_engine.Content().GetSymbolById(symbol)->Rarity == RarityType::Common ||
                   _engine.Content().GetSymbolById(symbol)->Rarity == RarityType::Legendary
               ? 4
               : 2))
        continue;
      const double worth = Worth(other, 12, step + 2);
      if (worth <= best) {
        best = 0.995 * best;
        continue;
      }
      best = Worth(other, 12, step + 5000);
      build = other;
    }
    build.Tolls = Worth(build, 100, 99) / static_cast<double>(paid.Cost);
    return build;
  }

 private:
  platform::Guid Draw(const std::vector<platform::Guid>& from) { return from[_dice() % from.size()]; }
  platform::Guid SameAsOther(const Build& build, const platform::Guid& of) {
    const RarityType rarity = _engine.Content().GetSymbolById(of)->Rarity;
    std::vector<platform::Guid> same;
    for (const auto& [id, up] : build.Symbols)
      if (_engine.Content().GetSymbolById(id)->Rarity == rarity) same.push_back(id);
    return Draw(same);
  }
  double Worth(const Build& build, int tries, int seed) {
    const auto change = [&](const GameContext& context) {
      Inventory& inventory = context.Game()->Inventory;
      inventory.Symbols().clear();
      inventory.Relics().clear();
      auto& factory = context.Container().GetInstance<EntityFactory>();
      for (const platform::Guid& id : build.Relics) factory.Create(context, RelicMetadataReferences(id));
      for (const auto& [id, isUpgraded] : build.Symbols)
        factory.Create(context, SymbolMetadataReferences(id, std::nullopt, isUpgraded));
    };
    return _engine.GainAfter(change, 3, tries, seed * 31);
  }

  TrialEngine& _engine;
  std::mt19937 _dice;
  std::map<RarityType, std::vector<platform::Guid>> _pool;
  std::vector<platform::Guid> _relics;
};

}  // namespace

void MeasureBuilds(Laboratory& lab, Report& report) {
  report.Title("Builds");
  auto builds = lab.Repeat(96, [](TrialEngine& engine, std::uint32_t seed) { return Climber(engine, seed).Climb(7); });
  std::ranges::sort(builds, std::greater(), &Build::Tolls);
  std::map<std::string, int> counts;
  for (std::size_t i = 0; i < builds.size(); ++i) {
    std::map<std::string, int> names;
    for (const auto& [id, up] : builds[i].Symbols) ++names[lab.Content().GetSymbolById(id)->Name];
    for (const auto& [name, count] : names) counts[name] += count;
    std::string text;
    for (const auto& relic : builds[i].Relics) text += "[" + lab.Content().GetRelicById(relic)->Name + "] ";
    for (const auto& [name, count] : names)
      text += fmt::format("{}{}, ", name, count > 1 ? fmt::format(" x{}", count) : "");
    if (i < 14 || i % 10 == 0) fmt::print("{:.2f} {}\n", builds[i].Tolls, text);
  }
  std::vector<std::pair<int, std::string>> ranking;
  for (const auto& [name, count] : counts) ranking.emplace_back(count, name);
  std::ranges::sort(ranking, std::greater());
  for (const auto& [count, name] : ranking | std::views::take(50)) fmt::print("{} {}; ", name, count);
  fmt::print("\n");
}

}  // namespace app
