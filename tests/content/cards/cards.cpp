// Compares what the items' cards promise with what the engine pays, on whole boards.
#include <fmt/format.h>

#include <numeric>
#include <random>

#include "engine/config/worlds/stage.h"
#include "tests/content/cards/families.h"
#include "tests/content/deeds.h"

namespace engine::cards {

namespace {

template <class List>
const auto& Draw(const List& list, std::mt19937& dice) {
  return list[dice() % std::size(list)];
}

std::vector<Tile> DealTiles(std::size_t count, std::mt19937& dice) {
  std::vector<Tile> tiles(count);
  const unsigned emptiness = dice() % 4;
  for (Tile& tile : tiles) {
    if (dice() % 4 < emptiness) continue;
    const Card& drawn = Draw(SymbolCards(), dice);
    const bool isSecond = std::ranges::count(tiles, &drawn, &Tile::Symbol) != 0;
    if (drawn.Name == "Chandler" && isSecond) continue;  // a run gets only one
    tile = {.Symbol = &drawn, .Level = static_cast<int>(dice() % 2)};
    if (dice() % 3 == 0) tile.Booster = &Draw(BoosterCards(), dice);
  }
  return tiles;
}

void AddUp(Sums& sums) {
  for (int at = 0; at < sums.Count(); ++at) {
    const auto [symbol, level, booster] = sums[at];
    if (!symbol) continue;
    sums.BeWorth(at, Grown(sums, symbol->Worth.At(level)));
    if (symbol->Acts) symbol->Acts(sums, at, level);
    if (booster) booster->Acts(sums, at, 0);
  }
}

std::string Picture(const Sums& sums) {
  std::string picture = sums.IsLowest ? "The lowest draws\n" : "The highest draws\n";
  for (int at = 0; at < sums.Count(); ++at) {
    const auto [symbol, level, booster] = sums[at];
    picture += fmt::format("{}{}{}{}", symbol ? symbol->Name : "-", level == 1 ? "^" : "",
                           booster ? fmt::format("({})", booster->Name) : "",
                           sums.SpotOf(at).x == sums.Size.x - 1 ? "\n" : " | ");
  }
  for (const auto& [name, number] : sums.Relics) picture += fmt::format("{} {}\n", name, number("Level"));
  return picture;
}

// The engine rounds gains up to whole numbers. It calculates with fewer digits than the test, so a small difference is
// allowed.
bool IsKept(double promised, std::int64_t paid) {
  const double tolerance = 1e-5 * promised + 1e-4;
  const auto got = static_cast<double>(paid);
  return got >= std::ceil(promised - tolerance) && got <= std::ceil(promised + tolerance);
}

TEST(Cards, PayWhatTheyPromise) {
  constexpr int Boards = 1500;
  constexpr SimpleVector2Int Size{5, 4};
  std::mt19937 dice(1);
  CardBench bench(Size);
  for (int board = 0; board < Boards; ++board) {
    bench.Clear();
    const bool isLowest = dice() % 2 == 0;
    bench.Fate.Drawn = isLowest ? Fate::Lowest : Fate::Highest;
    bench.Stake = static_cast<std::int32_t>(1 + dice() % 3);

    Sums sums(Size, DealTiles(20, dice), isLowest);
    for (int at = 0; at < sums.Count(); ++at) {
      if (!sums.IsEmpty(at)) bench.Put(sums.SpotOf(at), sums[at]);
    }
    const RelicCard& relic = Draw(RelicCards(), dice);
    const auto& numbers = sums.Relics[relic.Name] = bench.Carry(relic.Name, static_cast<int>(dice() % 5));
    sums.StagesCleared = bench.Game->GameSessionData.StagesCompleted = board % 9;
    sums.SpinsCompleted = bench.Game->GameSessionData.TotalAmountOfSpins = board % 40;
    sums.Toll = GetStageMetadata(bench.Context())->GetModifiedCost(bench.Context());
    AddUp(sums);

    const std::int64_t total = bench.Spin();
    const Gains paid = sums.GainsOfCells = bench.CellGains();
    relic.Acts(sums, numbers);
    SCOPED_TRACE(Picture(sums));
    for (int at = 0; at < sums.Count(); ++at) {
      const std::int64_t got = paid[static_cast<std::size_t>(at)];
      EXPECT_TRUE(IsKept(sums.Paid(at), got))
          << (sums.IsEmpty(at) ? "An empty cell" : sums[at].Symbol->Name) << " at " << at % Size.x << ", "
          << at / Size.x << " promises " << sums.Paid(at) << " and pays " << got;
    }
    const std::int64_t ofRelics = total - std::accumulate(paid.begin(), paid.end(), std::int64_t{0});
    EXPECT_TRUE(IsKept(sums.CoinsOfRelics, ofRelics))
        << relic.Name << " promises " << sums.CoinsOfRelics << " and pays " << ofRelics;
  }
}

// A new item of content needs a line in one of these lists.
TEST(Cards, AreAllCompared) {
  std::string known = "Last Ferry, Hourglass, Eel Pie, Spyglass, ";  // have tests of their own
  for (const std::string_view name : NamesWithDeeds()) known += fmt::format("{}, ", name);
  for (const Card& card : SymbolCards()) known += fmt::format("{}, ", card.Name);
  for (const RelicCard& card : RelicCards()) known += fmt::format("{}, ", card.Name);
  for (const auto stories : {SymbolStories(), VillainStories(), RelicStories()}) {
    for (const Story& story : stories) known += fmt::format("{}, {}, {}, ", story.Row, story.Relic, story.Owned);
  }
  std::vector<std::string> missing;
  const auto look = [&](const auto& items) {
    for (const auto& item : items) {
      if (known.find(item->Name + ", ") == known.npos) missing.push_back(item->Name);
    }
  };
  look(OwnContent().Symbols);
  look(OwnContent().Relics);
  EXPECT_THAT(missing, testing::IsEmpty());
  EXPECT_EQ(OwnContent().EntityBoosters.size(), BoosterCards().size());
}

}  // namespace

}  // namespace engine::cards
