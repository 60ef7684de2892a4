// A board on which a test places the game's own items by their names.
#pragma once

#include <fmt/format.h>

#include <span>

#include "engine/config/entities/booster_metadata.h"
#include "platform/core/files.h"
#include "platform/core/json.h"
#include "tests/content/cards/sums.h"

namespace engine::cards {

struct Fate final : IRandomProvider {
  static constexpr float Lowest = 0, Highest = 0.99999f;
  float Drawn = Highest;  // the result of every draw
  void SetSeed(std::int32_t) override {}
  std::int32_t GetSeed() const override { return 0; }
  float Next() override { return Drawn; }
};

class CardBench : public SpinBench {
 public:
  explicit CardBench(SimpleVector2Int size) : SpinBench(size) {
    Services.Container().RegisterInstance<IRandomProvider>(Fate);
  }

  cards::Fate Fate;

  void Clear() {
    for (auto& symbol : Game->Inventory.Symbols()) symbol = nullptr;
    Game->Inventory.Relics().clear();
    Game->GameSessionData.TotalAmountOfSpins = 0;
  }

  void Put(SimpleVector2Int position, const Tile& tile) {
    const auto symbol = platform::As<const SymbolEntityMetadata>(
        Get<GameMetadataController>().GetAnyEntityById(IdOf(tile.Symbol->Name)));
    std::optional<platform::Guid> booster;
    if (tile.Booster) booster = BoosterOf(tile.Booster->Name);
    Symbol& placed = Place(position, *symbol);
    placed.References = SymbolMetadataReferences(symbol->Id, booster, tile.Level == 1);
    placed.SetCounter(tile.Symbol->Count);
  }

  // Equips a relic, and returns a function that gives the numbers on its card.
  std::function<double(std::string_view)> Carry(std::string_view name, int level) {
    const auto relic =
        platform::As<const RelicEntityMetadata>(Get<GameMetadataController>().GetAnyEntityById(IdOf(name)));
    Equip(*relic);
    Player.RelicData.Relics.Set(relic->Id, {.TypeId = relic->Id, .Level = level});
    return [relic, level](std::string_view number) -> double {
      for (const auto& parameter : relic->RelicParameters) {
        if (parameter->Id != number) continue;
        if (const auto whole = platform::As<const IntRelicParameter>(parameter)) return whole->At(level);
        if (const auto broken = platform::As<const FloatRelicParameter>(parameter)) return broken->At(level);
      }
      return level + 1;  // "Level"
    };
  }

  static platform::Guid BoosterOf(std::string_view file) {
    static std::map<std::string_view, platform::Guid> known;
    platform::Guid& id = known[file];
    if (id == platform::Guid()) {
      platform::Ref<EntityBoosterMetadata> booster;
      platform::ReadJson(platform::ReadFile(platform::SourcePath(fmt::format("content/boosters/{}.json", file))),
                         booster);
      id = booster->Id;
    }
    return id;
  }
};

// A row of symbols, what it pays in each spin, and the symbols that are left at the end. It tests items that change
// symbols, and not only coins.
struct Story {
  std::string_view Row;  // "-" for an empty cell, "^" behind an upgraded symbol, "*" behind a boosted one
  Gains Paid;            // in each spin
  std::string_view Owned;
  std::string_view Relic = {};
  int Level = 1;
  bool IsLowest = false;  // every chance comes true
  std::int32_t Stake = 1;
  bool IsAFifthPaid = false;  // the last spin also pays a fifth of the toll
};

void CompareWithTheMachine(std::span<const Story> stories);

}  // namespace engine::cards
