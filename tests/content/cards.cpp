// What the cards promise, worked out on a board of names and compared with what the machine pays. Nothing here knows
// how the engine comes to its result: a line says what an item does for which cells, in the words of its card.
#include <fmt/ranges.h>

#include <cmath>
#include <functional>
#include <map>
#include <numeric>
#include <random>
#include <ranges>
#include <set>

#include "engine/config/entities/booster_metadata.h"
#include "engine/config/worlds/stage.h"
#include "engine/config/worlds/world.h"
#include "engine/logic/spin/entity_factory.h"
#include "platform/core/files.h"
#include "platform/core/json.h"
#include "tests/content/deeds.h"
#include "tests/support/spin_bench.h"

namespace engine {

namespace {

using Where = bool (*)(SimpleVector2Int me, SimpleVector2Int other);

constexpr Where Anywhere = [](SimpleVector2Int, SimpleVector2Int) { return true; };
constexpr Where InRow = [](SimpleVector2Int me, SimpleVector2Int other) { return me.y == other.y; };
constexpr Where InColumn = [](SimpleVector2Int me, SimpleVector2Int other) { return me.x == other.x; };
constexpr Where Near = [](SimpleVector2Int me, SimpleVector2Int other) {
  return std::abs(me.x - other.x) <= 1 && std::abs(me.y - other.y) <= 1;
};
constexpr Where Beside = [](SimpleVector2Int me, SimpleVector2Int other) {
  return InRow(me, other) && Near(me, other);
};
constexpr Where ToTheRight = [](SimpleVector2Int me, SimpleVector2Int other) {
  return InRow(me, other) && other.x > me.x;
};
constexpr Where Below = [](SimpleVector2Int me, SimpleVector2Int other) {
  return InColumn(me, other) && other.y > me.y;
};
constexpr Where Diagonally = [](SimpleVector2Int me, SimpleVector2Int other) {
  return Near(me, other) && !InRow(me, other) && !InColumn(me, other);
};
constexpr Where LeftOrAbove = [](SimpleVector2Int me, SimpleVector2Int other) {
  return ToTheRight(other, me) || Below(other, me);
};
constexpr Where InRowOrColumn = [](SimpleVector2Int me, SimpleVector2Int other) {
  return InRow(me, other) || InColumn(me, other);
};
constexpr Where InLine = [](SimpleVector2Int me, SimpleVector2Int other) {
  return InRowOrColumn(me, other) || std::abs(me.x - other.x) == std::abs(me.y - other.y);
};

class Sums;
// The level is 1 for an upgraded symbol.
using Effect = std::function<void(Sums& sums, int me, int level)>;
struct Numbers {
  double Plain = 0, Upgraded = 0;
  double At(int level) const { return level == 0 ? Plain : Upgraded; }
};

struct Card {
  std::string_view Name;
  std::string_view Traits;  // its rarity, the groups to which it belongs, and "passing" where it takes no booster
  Numbers Worth = {};
  Effect Acts = {};
  int Count = 0;  // with which it comes
};

struct Tile {
  const Card* Symbol = nullptr;  // absent in an empty cell
  int Level = 0;
  const Card* Booster = nullptr;
};

bool HasWord(std::string_view text, std::string_view word) {
  return (" " + std::string(text) + " ").find(" " + std::string(word) + " ") != std::string::npos;
}

constexpr int ARelic = -1;  // as the one who asks

class Sums {
 public:
  Sums(SimpleVector2Int size, std::vector<Tile> tiles, bool isLowest)
      : IsLowest(isLowest), Size(size), _tiles(std::move(tiles)), _coins(_tiles.size()), _worth(_tiles.size()) {
    _factors.assign(_tiles.size(), 1);
  }

  const bool IsLowest;  // every random number is the lowest possible, or the highest
  const SimpleVector2Int Size;
  std::map<std::string_view, std::function<double(std::string_view)>> Relics;  // and the numbers on their cards
  Gains GainsOfCells;
  double CoinsOfRelics = 0;
  int StagesCleared = 0;
  int SpinsCompleted = 0;
  double Toll = 0;

  int Count() const { return static_cast<int>(_tiles.size()); }
  SimpleVector2Int SpotOf(int at) const { return {at % Size.x, at / Size.x}; }
  const Tile& operator[](int at) const { return _tiles[static_cast<std::size_t>(at)]; }
  bool IsEmpty(int at) const { return !(*this)[at].Symbol; }
  bool IsCorner(int at) const {
    const auto [x, y] = SpotOf(at);
    return (x == 0 || x == Size.x - 1) && (y == 0 || y == Size.y - 1);
  }

  // A name, a rarity or a group; "" for any symbol, and "cell" for an empty cell too.
  bool Is(int at, std::string_view what, int asker) const {
    if (what == "cell") return true;
    if (what == "empty" || IsEmpty(at)) return what == "empty" && IsEmpty(at);
    const Card& card = *(*this)[at].Symbol;
    if (what.empty() || what == card.Name || HasWord(card.Traits, what)) return true;
    const bool isGroup = what[0] >= 'a';
    return isGroup && card.Name == "Mummer" && asker != ARelic && what != "treasures" && what != "dice" &&
           (*this)[asker].Symbol->Name != "Pike";
  }
  std::vector<int> Find(int me, Where where, std::string_view what) const {
    std::vector<int> found;
    for (int at = 0; at < Count(); ++at) {
      if (at != me && where(SpotOf(me), SpotOf(at)) && Is(at, what, me)) found.push_back(at);
    }
    return found;
  }
  std::vector<int> FindAll(std::string_view what) const {
    std::vector<int> found;
    for (int at = 0; at < Count(); ++at) {
      if (Is(at, what, ARelic)) found.push_back(at);
    }
    return found;
  }
  // It and those of its kind that it touches, directly or through others.
  std::size_t SizeOfCluster(int me) const {
    std::vector<int> cluster{me};
    for (std::size_t i = 0; i < cluster.size(); ++i) {
      for (const int next : Find(cluster[i], Near, (*this)[me].Symbol->Name)) {
        if (std::ranges::count(cluster, next) == 0) cluster.push_back(next);
      }
    }
    return cluster.size();
  }

  void Pay(int at, double coins) { _coins[static_cast<std::size_t>(at)] += coins; }
  void BeWorth(int at, double coins) {
    Pay(at, coins);
    _worth[static_cast<std::size_t>(at)] += coins;
  }
  void Multiply(int at, double factor) {
    _factors[static_cast<std::size_t>(at)] *= factor;
    if (IsEmpty(at)) return;
    for (const int swan : FindAll("Swan")) Pay(swan, (*this)[swan].Level == 0 ? 2 : 3);
  }

  // By all symbols, rounded as the machine has done it.
  std::int64_t Earned() const {
    std::int64_t coins = 0;
    for (const int at : FindAll("")) coins += GainsOfCells[static_cast<std::size_t>(at)];
    return coins;
  }
  double Worth(int at) const { return _worth[static_cast<std::size_t>(at)]; }
  double Paid(int at) const {
    const double factor = _factors[static_cast<std::size_t>(at)];
    const bool isMoth = Is(at, "Moth", ARelic) && factor > 1;
    return _coins[static_cast<std::size_t>(at)] * (isMoth ? factor + 1 : factor);
  }

 private:
  std::vector<Tile> _tiles;
  std::vector<double> _coins, _worth, _factors;
};

// ---- What most cards say

double ForEachStageReached(const Sums& sums, double number) { return number * (sums.StagesCleared + 1); }
// What a symbol is worth alone keeps up with the tolls.
double Grown(const Sums& sums, double worth) { return std::floor(worth * std::pow(1.2, sums.StagesCleared) + 1e-4); }

Effect Multiplies(Where where, std::string_view what, Numbers factor) {
  return [=](Sums& sums, int me, int level) {
    for (const int at : sums.Find(me, where, what)) sums.Multiply(at, factor.At(level));
  };
}
Effect EarnsForEach(Where where, std::string_view what, Numbers coins) {
  return [=](Sums& sums, int me, int level) {
    sums.Pay(me, coins.At(level) * static_cast<double>(sums.Find(me, where, what).size()));
  };
}
// Twice as many coins when upgraded, and as many more for each stage reached.
Effect PaysByStage(Where where, std::string_view what, double coins = 1) {
  return [=](Sums& sums, int me, int level) {
    for (const int at : sums.Find(me, where, what)) sums.Pay(at, ForEachStageReached(sums, coins * (level + 1)));
  };
}
Effect EarnsByStageForEach(Where where, std::string_view what) {
  return [=](Sums& sums, int me, int level) {
    const auto found = static_cast<double>(sums.Find(me, where, what).size());
    sums.Pay(me, ForEachStageReached(sums, (level + 1) * found));
  };
}
Effect PaysOtherKinds(std::string_view what, double coins) {
  return [=](Sums& sums, int me, int level) {
    for (const int at : sums.Find(me, Anywhere, what)) {
      if (sums[at].Symbol != sums[me].Symbol) sums.Pay(at, ForEachStageReached(sums, coins * (level + 1)));
    }
  };
}
const Effect GrowsWithTheRun = [](Sums& sums, int me, int) { sums.Pay(me, ForEachStageReached(sums, 1)); };
Effect Both(Effect first, Effect second) {
  return [=](Sums& sums, int me, int level) {
    first(sums, me, level);
    second(sums, me, level);
  };
}

Effect Rolls(Numbers highest, Numbers share) {
  return [=](Sums& sums, int me, int level) {
    const bool isLowest = sums.IsLowest && sums.FindAll("Dice Sharp").empty();
    const double roll = isLowest ? 1 : highest.At(level);
    sums.BeWorth(me, ForEachStageReached(sums, 1));
    sums.Pay(me, roll);
    if (!sums.Relics.contains("Dice Cup")) return;
    for (const int at : sums.Find(me, Near, "cell")) sums.Multiply(at, share.At(level) * roll);
  };
}

// ---- The cards

const Card Symbols[] = {
    {"Abacus",
     "Epic",
     {8, 8},
     [](Sums& sums, int me, int level) {
       for (const int at : sums.Find(me, Near, "")) {
         if (sums[at].Symbol->Count > 0) sums.Multiply(at, level == 0 ? 2 : 2.5);
       }
     }},
    {"Sapling", "Common plants", {1, 2}, {}, 10},
    {"Anchor", "Rare", {2, 2}, Multiplies(Below, "", {1.75, 2.25})},
    {"Ballad", "Epic writing", {12, 24}},
    {"Beacon", "Legendary lights", {12, 12}, Multiplies(Near, "cell", {1.5, 2})},
    {"Beehive", "Rare", {2, 2}, Multiplies(Near, "plants", {1.5, 2})},
    {"Berry", "Common plants passing", {2, 4}},
    {"Bookbinder", "Common", {3, 3}},
    {"Bookshelf", "Epic writing", {5, 5}, Multiplies(InColumn, "writing", {2, 2.5})},
    {"Broody Goose", "Common animals birds", {3, 6}},
    {"Buried Jar", "Common passing", {3, 3}, {}, 4},
    {"Butterfly", "Rare animals", {2, 2}, Multiplies(Diagonally, "", {1.5, 2})},
    {"Cairn", "Common", {1, 2}},
    {"Candle", "Common lights", {2, 2}, PaysByStage(Near, "writing", 2)},
    {"Census", "Rare writing", {2, 2}, Multiplies(InRow, "writing", {2, 2.5})},
    {"Chandelier", "Epic lights", {6, 12}, PaysOtherKinds("lights", 3)},
    {"Chandler",
     "Common",
     {3, 3},
     [](Sums& sums, int me, int level) {
       for (const int candle : sums.Find(me, Anywhere, "Candle")) {
         for (const int at : sums.Find(candle, Near, "writing")) sums.Pay(at, ForEachStageReached(sums, 2 * level + 2));
       }
     }},
    {"Chronicle",
     "Epic writing",
     {4, 4},
     [](Sums& sums, int me, int level) {
       const auto others = static_cast<double>(sums.Find(me, Anywhere, "writing").size());
       sums.Pay(me, (sums.SpinsCompleted + 1) * others * (level + 1));
     }},
    {"Crayfish", "Common animals", {3, 3}},
    {"Crown",
     "Legendary treasures",
     {20, 40},
     [](Sums& sums, int me, int) {
       for (const int at : sums.Find(me, Anywhere, "Epic")) sums.Pay(at, ForEachStageReached(sums, 2));
       for (const int at : sums.Find(me, Anywhere, "Legendary")) sums.Pay(at, ForEachStageReached(sums, 4));
     }},
    {"Crust", "Common passing", {2, 4}},
    {"Dice Sharp", "Epic", {6, 12}},
    {"Dredger",
     "Rare",
     {2, 4},
     [](Sums& sums, int me, int level) {
       if (!sums.IsLowest) sums.Pay(me, std::ceil(std::min(sums.Toll * (level + 1) * 0.08, 250.0 * (level + 1))));
     }},
    {"Echo", "Common", {3, 6}},
    {"East Wind", "Common", {3, 6}},
    {"Elver", "Common animals fish", {2, 2}, EarnsForEach(LeftOrAbove, "", {1, 2})},
    {"Empty Throne",
     "Rare",
     {1, 1},
     [](Sums& sums, int me, int) {
       for (const int at : sums.Find(me, Anywhere, "")) {
         if (!sums.Find(at, Near, "empty").empty()) sums.Multiply(at, 1.5);
       }
     }},
    {"Fine Print",
     "Common",
     {1, 2},
     [](Sums& sums, int me, int) {
       const auto glasses = sums.Relics.find("Reading Glasses");
       if (glasses != sums.Relics.end()) sums.Pay(me, ForEachStageReached(sums, glasses->second("FinePrintWorth")));
     }},
    {"Frog",
     "Common animals",
     {1, 2},
     [](Sums& sums, int me, int level) {
       const auto plants = sums.Find(me, Near, "plants");
       if (plants.empty()) return;
       sums.Pay(plants.front(), ForEachStageReached(sums, 1));
       if (level == 1) sums.Multiply(plants.front(), 2);
     }},
    {"Ghost Ship",
     "Legendary",
     {12, 12},
     [](Sums& sums, int me, int level) {
       const auto cells = static_cast<double>(sums.Find(me, Anywhere, "empty").size());
       sums.Pay(me, ForEachStageReached(sums, 5 * (level + 1) * cells));
     }},
    {"Gilt Heron",
     "Rare",
     {1, 1},
     Both(Multiplies(Anywhere, "Epic", {1.5, 1.5}), Multiplies(Anywhere, "Legendary", {1.5, 1.5}))},
    {"Glow Worm", "Rare animals lights", {2, 4}, EarnsByStageForEach(Anywhere, "lights")},
    {"Handcart", "Rare", {1, 1}, Multiplies(Near, "treasures", {2, 2})},
    {"Jackdaw", "Common animals birds", {3, 6}},
    {"Knucklebone",
     "Common dice",
     {},
     Both(Rolls({3, 6}, {0.6667, 0.3333}),
          [](Sums& sums, int me, int) { EarnsByStageForEach(Anywhere, "dice")(sums, me, /*level=*/0); })},
    {"Lamplighter", "Epic", {6, 12}},
    {"Lance", "Rare", {2, 4}, EarnsByStageForEach(InRow, "animals")},
    {"Lantern",
     "Rare lights",
     {2, 2},
     [](Sums& sums, int me, int level) {
       const bool isLit = !sums.Find(me, Near, "Lamplighter").empty();
       Multiplies(isLit ? Anywhere : Near, "animals", {1.5, 1.75})(sums, me, level);
     }},
    {"Lily", "Rare plants", {2, 4}},
    {"Lodestone", "Common treasures", {2, 4}},
    {"Moth", "Common animals", {3, 6}},
    {"Mudlark", "Common", {3, 6}, {}, 4},
    {"Mummer", "Rare", {2, 4}},
    {"Owl", "Epic animals birds", {10, 20}},
    {"Pearl", "Epic treasures", {6, 12}, PaysOtherKinds("treasures", 3)},
    {"Peat",
     "Rare",
     {},
     [](Sums& sums, int me, int level) {
       sums.BeWorth(me, (level + 1) * (4 + sums.StagesCleared * sums.StagesCleared));
     }},
    {"Pebble", "Common", {1, 2}},
    {"Penny", "Common treasures", {1, 2}, EarnsForEach(Anywhere, "treasures", {1, 2})},
    {"Pike",
     "Epic animals fish",
     {8, 16},
     [](Sums& sums, int me, int) {
       for (const int at : sums.Find(me, InRow, "animals")) sums.Pay(at, ForEachStageReached(sums, std::abs(me - at)));
     }},
    {"Reed",
     "Common plants",
     {1, 2},
     [](Sums& sums, int me, int level) {
       PaysByStage(Near, "birds")(sums, me, 0);
       if (level == 1) Multiplies(Near, "birds", {1, 2})(sums, me, level);
     }},
    {"Rushlight", "Rare lights passing", {1, 2}, Multiplies(Near, "", {1.5, 1.75}), 4},
    {"Scroll", "Epic writing", {8, 16}, {}, 5},
    {"Shield", "Common", {1, 2}, EarnsForEach(Anywhere, "animals", {1, 2})},
    {"Smuggler",
     "Rare",
     {2, 4},
     [](Sums& sums, int me, int) {
       const auto lamp = sums.Relics.find("Dark Lamp");
       if (sums.IsCorner(me)) sums.Multiply(me, lamp == sums.Relics.end() ? 2 : lamp->second("SmugglerMultiplier"));
       for (const int at : sums.Find(me, Near, "treasures")) sums.Pay(at, 3);
     }},
    {"Snail", "Common animals", {3, 3}, EarnsByStageForEach(Near, "plants")},
    {"Stilt House", "Common", {3, 3}, EarnsByStageForEach(Near, "empty")},
    {"Surveyor",
     "Common",
     {},
     [](Sums& sums, int me, int level) { sums.BeWorth(me, Grown(sums, (level + 1) * sums.Count() / 4.0)); }},
    {"Swan", "Legendary animals birds", {15, 15}},
    {"Tally Stick", "Common", {}, [](Sums& sums, int me, int level) { sums.BeWorth(me, 2 * (level + 1)); }, 2},
    {"Tavern Die", "Common dice", {}, Rolls({6, 12}, {0.3333, 0.1667})},
    {"Toadstool",
     "Common plants",
     {1, 1},
     [](Sums& sums, int me, int level) {
       const bool hasCompany = level == 0 ? sums.SizeOfCluster(me) >= 3 : !sums.Find(me, Near, "plants").empty();
       if (hasCompany) sums.Multiply(me, 5);
     }},
    {"Town Crier", "Common", {3, 6}, {}, 6},
    {"War Drum", "Rare", {1, 1}, Multiplies(InRow, "animals", {2, 2})},
    {"Watchtower",
     "Rare",
     {1, 1},
     [](Sums& sums, int me, int level) {
       if (sums.IsCorner(me)) Multiplies(InRowOrColumn, "", {2, 2.5})(sums, me, level);
     }},
    {"Wellspring", "Rare", {1, 1}, Multiplies(Anywhere, "plants", {2, 2})},
    {"Willow", "Epic plants", {6, 12}, PaysOtherKinds("plants", 1)},
    {"Wisp",
     "Rare lights",
     {2, 2},
     [](Sums& sums, int, int level) {
       for (int i = 0; i < level + 1; ++i) {
         const int at = sums.IsLowest ? i : sums.Count() - 1 - i;
         if (!sums.IsEmpty(at)) sums.Multiply(at, 2);
       }
     }},
    {"Wreckers' Fire", "Legendary", {12, 12}, PaysByStage(InLine, "", 2)},
};

// Coins that grow with the run, and then a share more of all.
Effect Ennobles(double factor) {
  return Both(GrowsWithTheRun, [factor](Sums& sums, int me, int) { sums.Multiply(me, factor); });
}

// Boosters have no names but those of their files.
const Card Boosters[] = {
    {"coat_of_arms",
     "",
     {},
     Both([](Sums& sums, int me, int) { sums.Multiply(me, 1.25); }, Multiplies(InColumn, "", {1.25, 1.25}))},
    {"gilt_edge", "", {}, Ennobles(1.25)},
    {"heron_plume", "", {}, Both([](Sums& sums, int me, int) { sums.Pay(me, 3); }, Multiplies(Near, "", {1.5, 1.5}))},
    {"illumination", "", {}, Ennobles(2)},
    {"lamp_oil",
     "",
     {},
     [](Sums& sums, int me, int) {
       if (!sums.IsLowest) return;
       sums.Pay(me, ForEachStageReached(sums, 2));
       sums.Multiply(me, 2);
     }},
    {"marginalia", "", {}, Multiplies(Beside, "", {1.5, 1.5})},
    {"marsh_mist", "", {}, Multiplies(Near, "", {1.2, 1.2})},
    {"pressed_flower", "", {}, Multiplies(Near, "", {1.1, 1.1})},
    {"secret_pocket", "", {}, Ennobles(1.5)},
    {"silver_clasp", "", {}, Ennobles(1.5)},
};

struct RelicCard {
  std::string_view Name;
  // With the numbers on its card.
  std::function<void(Sums& sums, const std::function<double(std::string_view)>& number)> Acts;
};

using NumberOn = std::function<double(std::string_view)>;

const RelicCard Relics[] = {
    {"Black Ledger",
     [](Sums& sums, const NumberOn& card) {
       for (const std::string_view rarity : {"Rare", "Epic", "Legendary"}) {
         for (const int at : sums.FindAll(rarity)) sums.Pay(at, ForEachStageReached(sums, card("Coins")));
       }
     }},
    {"Copying Press",
     [](Sums& sums, const NumberOn& card) {
       for (const int at : sums.FindAll("")) {
         if (sums.SizeOfCluster(at) >= 2) sums.Multiply(at, card("Multiplier"));
       }
     }},
    {"Creel",
     [](Sums& sums, const NumberOn& card) {
       for (const int at : sums.FindAll("animals")) sums.Multiply(at, card("Multiplier"));
     }},
    {"Dark Lamp",
     [](Sums& sums, const NumberOn& card) {
       for (const int at : sums.FindAll("")) {
         if (sums.IsCorner(at)) sums.Multiply(at, card("Multiplier"));
       }
     }},
    {"Dice Cup",
     [](Sums& sums, const NumberOn& card) {
       for (const int die : sums.FindAll("dice")) sums.Multiply(die, card("Multiplier"));
     }},
    {"Hedge Shears",
     [](Sums& sums, const NumberOn& card) {
       for (const int plant : sums.FindAll("plants")) {
         if (sums.SizeOfCluster(plant) >= 2) sums.Multiply(plant, card("Multiplier"));
       }
     }},
    {"Herbarium",
     [](Sums& sums, const NumberOn& card) {
       const auto plants = sums.FindAll("plants");
       for (const int at : plants) sums.Pay(at, card("Coins") * static_cast<double>(plants.size()));
     }},
    {"Loaded Purse",
     [](Sums& sums, const NumberOn& card) {
       sums.CoinsOfRelics += sums.IsLowest ? 10 * std::ceil(sums.Toll * card("Share") - 1e-4) : 0;
     }},
    {"Oath Ring",
     [](Sums& sums, const NumberOn& card) {
       sums.CoinsOfRelics += static_cast<double>(sums.Earned()) * card("Share") * sums.StagesCleared / 100;
     }},
    {"Old Boots",
     [](Sums& sums, const NumberOn& card) {
       for (const int at : sums.FindAll("cell")) {
         if (sums.SpotOf(at).y == (sums.IsLowest ? 0 : sums.Size.y - 1)) sums.Multiply(at, card("Multiplier"));
       }
     }},
    {"Pedlar's Pack",
     [](Sums& sums, const NumberOn& card) {
       for (const int at : sums.FindAll("Epic")) sums.Multiply(at, card("Multiplier"));
     }},
    {"Pennant",
     [](Sums& sums, const NumberOn& card) {
       for (const int at : sums.FindAll("")) {
         if (sums.IsCorner(at)) sums.Multiply(at, card("Multiplier"));
       }
     }},
    {"Reading Glasses",
     [](Sums& sums, const NumberOn& card) {
       for (const int at : sums.FindAll("writing")) sums.Pay(at, ForEachStageReached(sums, card("Bonus")));
     }},
    {"Silver Scales",
     [](Sums& sums, const NumberOn& card) {
       for (const int at : sums.FindAll("Common")) sums.Multiply(at, card("Multiplier"));
     }},
    {"Tinderbox",
     [](Sums& sums, const NumberOn& card) {
       for (const int light : sums.FindAll("lights")) sums.Multiply(light, card("Multiplier"));
     }},
    {"War Horn",
     [](Sums& sums, const NumberOn& card) {
       for (const std::string_view name : {"Lance", "Shield"}) {
         for (const int at : sums.FindAll(name)) {
           for (const int animal : sums.FindAll("animals")) {
             if (InRow(sums.SpotOf(at), sums.SpotOf(animal))) sums.Multiply(animal, card("Multiplier"));
           }
         }
       }
     }},
    {"Watering Can",
     [](Sums& sums, const NumberOn&) {
       for (const int at : sums.FindAll("plants")) sums.Pay(at, ForEachStageReached(sums, 1));
     }},
    {"Whetstone",
     [](Sums& sums, const NumberOn& card) {
       for (const int pebble : sums.FindAll("Pebble")) {
         for (const std::string_view name : {"Lance", "Shield"}) {
           for (const int at : sums.Find(pebble, Near, name)) sums.Multiply(at, card("Multiplier"));
         }
       }
     }},
};

// ---- The machine

struct Fate final : IRandomProvider {
  static constexpr float Lowest = 0, Highest = 0.99999f;
  float Drawn = Highest;  // time and again
  void SetSeed(std::int32_t) override {}
  std::int32_t GetSeed() const override { return 0; }
  float Next() override { return Drawn; }
};

class CardBench : public SpinBench {
 public:
  explicit CardBench(SimpleVector2Int size) : SpinBench(size) {
    Services.Container().RegisterInstance<IRandomProvider>(Fate);
  }

  engine::Fate Fate;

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

  // Gives the numbers on its card.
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

template <class List>
const auto& Draw(const List& list, std::mt19937& dice) {
  return list[dice() % std::size(list)];
}

std::vector<Tile> DealTiles(std::size_t count, std::mt19937& dice) {
  std::vector<Tile> tiles(count);
  const unsigned emptiness = dice() % 4;
  for (Tile& tile : tiles) {
    if (dice() % 4 < emptiness) continue;
    const Card& drawn = Draw(Symbols, dice);
    const bool isSecond = std::ranges::count(tiles, &drawn, &Tile::Symbol) != 0;
    if (drawn.Name == "Chandler" && isSecond) continue;  // a run gets only one
    tile = {.Symbol = &drawn, .Level = static_cast<int>(dice() % 2)};
    if (dice() % 3 == 0) tile.Booster = &Draw(Boosters, dice);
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

// What is no whole number is rounded up, and the machine has fewer digits.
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
    const RelicCard& relic = Draw(Relics, dice);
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

// ---- What takes more than a sum

struct Story {
  std::string_view Row;  // "-" for an empty cell, "^" behind an upgraded symbol, "*" behind a boosted one
  Gains Paid;            // spin by spin
  std::string_view Owned;
  std::string_view Relic = {};
  int Level = 1;
  bool IsLowest = false;  // every chance comes true
  std::int32_t Stake = 1;
  bool IsAFifthPaid = false;  // of the toll, besides, in the last spin
};

// What is new pays at once, and as much as its cell has been multiplied.
const Story Stories[] = {
    {"Duck, Berry", {5, 3}, "Duck"},
    {"Duck^, Crust", {8, 6}, "Duck"},
    {"Otter, Minnow", {6, 5}, "Otter"},
    {"Otter, Pike", {23, 14}, "Otter"},
    {"Otter^, Pike", {36, 27}, "Otter"},
    {"Crust, Otter", {8, 6}, "Otter"},
    {"Heron, Frog", {9, 3}, "Heron"},
    // Nobody takes the Mummer for food, nor for one thing in particular.
    {"Heron, Mummer", {5}, "Heron, Mummer"},
    {"Duck, Mummer", {3}, "Duck, Mummer"},
    {"Pen Cutter, Mummer", {4}, "Mummer, Pen Cutter"},
    {"Lockpick, Mummer", {3}, "Lockpick, Mummer"},
    {"Quill, Mummer", {4}, "Mummer, Quill"},
    {"Magpie, Mummer", {4}, "Magpie, Mummer"},
    {"Magpie, Tally Stick", {6, 9, 9}, "Magpie, Tally Stick"},
    {"Quill, Tally Stick", {5, 6}, "Quill, Tally Stick"},
    {"Tax Clerk, Quill, Tally Stick", {10, 11}, "Quill, Tally Stick, Tax Clerk"},
    // A full board has no cell for its Penny.
    {"Clay Pig", {1, 1, 1, 1, 11}, "Penny"},
    {"Clay Pig, -", {1, 1, 1, 1, 11}, "Penny"},
    // It copies what its neighbour has earned by its turn.
    {"Forger, Duck, Berry", {12}, "Duck, Forger"},
    {"Berry, Duck, Forger", {14}, "Duck, Forger"},
    {"Reflection, Ballad", {30}, "Ballad, Reflection"},
    {"Almoner, Pebble, Ballad", {17}, "Almoner, Ballad, Pebble"},
    {"Moneylender, -, Ballad", {24, 8, 12}, "Ballad"},
    {"Moon, Rushlight", {20}, "Moon, Rushlight"},
    {"Old Sampler, Ballad", {27}, "Ballad"},
    {"Bottled Letter", {3, 3, 3, 3, 3}, ""},
    {"Drift Bottle", {3}, "Drift Bottle"},
    {"Changeling, Pike", {20, 18}, "Pike, Pike"},
    {"Speckled Egg", {3, 1}, "Duck", "", 1, true},
    {"Echo, Duck, Berry", {10}, "Berry, Duck"},
    {"Echo, -, Verse, Verse", {30}, "Ballad, Verse"},
    {"Echo, Sloe Gin, Ballad", {32, 12}, "Ballad"},
    // What its victims would earn after all others is lost.
    {"Marsh Gas, Duck, Berry", {9}, ""},
    {"Berry, Duck, Marsh Gas", {9}, ""},
    {"Marsh Gas, Reflection, Ballad", {15}, "Ballad"},
    {"Marsh Gas, Marsh Gas, Duck", {28}, ""},
    {"Inkblot, -, Inkblot", {11}, "Verse"},
    {"Verse, Verse", {22}, "Ballad"},
    // Nobody flees from what they have just become.
    {"Minnow, Minnow, Minnow", {11}, "Pike"},
    // It helps its neighbour, not whoever comes first.
    {"Inkblot, -, Quicksilver, Minnow", {16}, "Inkblot, Pike"},
    {"Rushlight, Pebble", {3, 3, 3, 3, 1}, "Pebble"},
    {"Puffball", {3, 3, 3, 3, 7}, ""},
    {"Mussel", {1, 1, 1, 1, 1, 1, 1, 7}, "Pearl"},
    {"Buried Jar", {3, 3, 3, 3}, "Jewel Box"},
    {"Frog, Cairn, Frog", {3, 5, 7}, "Cairn, Frog, Frog"},
    {"Promissory Note", {-4}, ""},
    {"Eel Line", {1, 1, 11}, "Eel Line"},
    {"Eel Line^", {1, 1, 21}, "Eel Line"},
    {"Inkdrop, Ballad", {15, 15, 15, 15, 15, 15, 15, 23}, "Ballad, Scroll"},
    {"Bittern, -", {2}, "Bittern"},
    {"Bittern", {3, 2}, "Speckled Egg"},
    {"Signpost, Lodestone", {4}, "Lodestone, Signpost"},
    {"Nest, -", {8}, "Duck, Nest", "", 1, true},
    {"Duck Egg", {6}, "Duck", "", 1, true},
    {"Pen Cutter, Reed", {5}, "Pen Cutter, Quill"},
    // What grows is multiplied once.
    {"Sapling, Wellspring", {3, 3, 3, 3, 3, 3, 3, 3, 3, 15, 13}, "Wellspring, Willow"},
    // It looks after the spin, when a meal has left an empty cell.
    {"Duck, Berry, Punt", {17}, "Duck, Punt"},
    {"Fog, East Wind", {18}, "East Wind"},
    {"Fog, Candle", {2, 2}, "Candle"},
    // Old Whiskers leaves a hundredth of the toll, which is a coin here, and keeps the rest until somebody makes it
    // give that back. It is no multiplication that a Swan would hear.
    {"Bailiff, Swan, Bailiff", {4}, "Bailiff, Bailiff, Swan"},
    {"Pebble, -, Old Whiskers, Ballad", {2, 2}, "Ballad, Old Whiskers, Pebble"},
    {"Swan, Old Whiskers, Ballad", {27, 27}, "Ballad, Old Whiskers, Swan", "", 1, false, 2},
    {"Ballad, Robber Baron, Candle", {14}, "Ballad, Candle, Robber Baron"},
    {"Ballad, Robber Baron", {3}, "Ballad, Robber Baron"},
    {"Swan, Old Whiskers, Robber Baron, Candle", {17}, "Candle, Old Whiskers, Robber Baron, Swan"},
    // Of the toll of 46, a third is paid.
    {"Mussel, Dozing Officer, Ballad", {26, 13}, "Ballad, Customs Officer, Mussel"},
    {"Ballad, Customs Officer, Penny", {13}, "Ballad, Customs Officer, Penny"},
    {"Ballad, -, Madam Hush, Ballad, Ballad", {24}, "Ballad, Ballad, Ballad, Madam Hush"},
    {"Ballad, Sir Clank, Swan", {7, 7, 54, 54}, "Ballad, Sir Clank, Swan"},
    // A stake neither strips him at the first touch nor makes even odds certain.
    {"Ballad, Sir Clank, Swan", {7, 7, 54, 54}, "Ballad, Sir Clank, Swan", "", 1, false, /*Stake=*/3},
    {"Ballad, Lucky Jack", {0}, "Ballad, Lucky Jack", "", 1, false, /*Stake=*/2},
    {"Ballad, Dozing Clank, -, Dozing Jack, Ballad", {48}, "Ballad, Ballad, Dozing Clank, Dozing Jack"},
    {"Ballad, Dozing Baron, -, Dozing Hush, Ballad", {48}, "Ballad, Ballad, Dozing Baron, Dozing Hush"},
    {"Ballad, Dozing Whiskers", {24}, "Ballad, Dozing Whiskers"},
    // What a neighbour reckons with is no business of theirs.
    {"Wreckers' Fire, Robber Baron, Water Mill", {8}, "Robber Baron, Water Mill, Wreckers' Fire"},
    {"Swan, Old Whiskers, Water Mill", {22}, "Old Whiskers, Swan, Water Mill"},
    {"Pebble, Cauldron, -, Empty Throne", {11}, "Cauldron, Empty Throne"},
    {"Clover, Pebble, Pebble, Pebble, Empty Throne", {22}, "Clover, Empty Throne, Pebble, Pebble, Pebble"},
    {"Ballad, Lucky Jack", {0}, "Ballad, Lucky Jack"},
    {"Ballad, Lucky Jack", {24}, "Ballad, Lucky Jack", "", 1, true},
    {"Ballad, Lucky Jack, Knucklebone", {32}, "Ballad, Knucklebone, Lucky Jack"},
    {"Ballad, -, Killjoy", {1, 1}, "Ballad, Killjoy"},
    {"Ballad, Killjoy, Penny", {2, 13}, "Ballad, Penny"},
    {"Ballad, -, Weasel, Ballad, Ballad", {27, 27}, "Ballad, Ballad, Ballad, Weasel"},
    {"Penny, Weasel, Ballad", {4, 13}, "Ballad, Penny"},
    {"Minnow, Nixie, Ballad", {8, 8}, "Ballad, Minnow, Nixie"},
    {"Ballad, -, Boar", {6}, "Ballad, Boar"},
    {"Ballad, Boar, Reed", {13}, "Ballad, Boar, Reed"},
    {"Ballad, Ballad, Ballad, Cormorant", {18, 18, 36}, "Ballad, Ballad, Ballad, Cormorant"},
    {"Ballad, Collector, Ballad", {24}, "Ballad, Ballad, Collector"},
    {"Duck, Duck, Collector, Ballad", {12}, "Ballad, Collector, Duck, Duck"},
    {"Ballad, Lady Bustle, Ballad, -", {18}, "Ballad, Ballad, Lady Bustle"},
    // A boss swallows only what a Killjoy before it has left.
    {"Killjoy, -, Swan, Old Whiskers, Ballad", {2}, "Ballad, Killjoy, Old Whiskers, Swan"},
    // A trouble costs a spin at least, and then lasts until what it can't stand lies next to it.
    {"Ballad, Bailiff", {6, 12}, "Ballad"},
    {"Midges, Ballad, Ballad", {20}, "Ballad, Ballad, Midges"},
    {"Ballad, Midges, Minnow", {9, 9, 13}, "Ballad, Minnow"},
    {"Goat, -, Ballad", {6}, "Ballad, Goat"},
    {"Ballad, Goat, Reed", {7, 13}, "Ballad, Reed"},
    {"Ghost, Ballad, Ballad", {12}, "Ballad, Ballad, Ghost"},
    {"Ballad, Ghost, Glow Worm", {0, 14}, "Ballad, Glow Worm", "", 1, true},
    {"Whirlpool, -, Ballad", {6}, "Ballad, Whirlpool"},
    {"Ballad, Whirlpool, Penny", {7, 13}, "Ballad, Penny"},
    {"Haggler, -, Pebble, Ballad", {9}, "Ballad, Haggler, Pebble"},
    {"Ballad, Haggler, Minnow", {9, 13}, "Ballad, Minnow"},
    {"Bookworm, -, Ballad", {11, 9, 7, 5}, "Ballad, Bookworm"},
    {"Ballad, Bookworm, Duck", {12, 13}, "Ballad, Duck"},
    {"Sloe Gin, Ballad", {18}, "Ballad"},
    // A charm counts from the next spin on.
    {"Tinker, Ballad", {12, 26}, "Ballad*"},
    {"Ballad, Gilder", {21, 44}, "Ballad*, Gilder", "", 1, true},
    {"Ballad, Gilder^", {30, 62}, "Ballad*, Gilder", "", 1, true},
    {"Pebble, Rain Cloud", {4, 5}, "Pebble, Rain Cloud", "", 1, true},
    {"Verse, Lectern, Pebble", {7, 12}, "Lectern, Pebble, Verse"},
    // It sells one a spin, and only what leaves no cell empty.
    {"Pebble, Punt, Minnow, Ballad", {86, 25}, "Ballad, Minnow, Punt"},
    {"Pebble, Punt^, Midges", {81}, "Midges, Punt"},
    {"Punt, Wellspring", {13, 13}, "Punt, Wellspring"},
    {"Ballad, Wishing Well", {17, 17}, "Ballad, Wishing Well"},
    {"Ballad, Wishing Well", {29, 29}, "Ballad, Wishing Well", "", 1, true},
    {"Pebble, Cauldron, Minnow, Ballad", {20, 19, 18}, "Ballad, Cauldron"},
    {"Lily^, Cauldron, Minnow", {11, 10}, "Cauldron, Lily"},  // as a relic has brought it
    {"Duckweed, -", {3, 3}, "Duckweed"},
    {"Duckweed, -", {7, 8}, "Duckweed, Duckweed", "", 1, true},
    {"Duckweed^, -", {13}, "Duckweed, Duckweed", "", 1, true},
    {"Juggler, -", {6, 6, 11}, "Juggler, Knucklebone"},
    {"Ballad, Compass Rose, Pebble", {26}, "Ballad, Compass Rose, Pebble"},
    // Two that wait for one another lose nothing of what the others earn.
    {"Ballad, Compass Rose, -, Water Mill", {37}, "Ballad, Compass Rose, Water Mill"},
    // They leave each other out, or they would pay each other ever more.
    {"Wishing Well, Wishing Well, Ballad", {34}, "Ballad, Wishing Well, Wishing Well", "", 1, true},
    {"Ballad, Forger, Forger", {36}, "Ballad, Forger, Forger"},
    {"Ballad, Wishing Well, Reflection", {55}, "Ballad, Reflection, Wishing Well", "", 1, true},
    {"Compass Rose, Pebble, Ballad^", {48}, "Ballad, Compass Rose, Pebble"},
    {"Pebble, Pebble, Clover", {8}, "Clover, Pebble, Pebble"},
    {"Pebble, Clover, Pebble, Pebble", {9}, "Clover, Pebble, Pebble, Pebble"},
    {"Pebble, Pebble, Pebble, Clover", {21}, "Clover, Pebble, Pebble, Pebble"},
    // What it brings comes out of an egg.
    {"Minnow, Stork, -", {7, 7}, "Minnow, Stork"},
    {"Minnow, Stork, -", {10, 8}, "Minnow, Minnow, Minnow, Stork", "", 1, true},
    {"Scroll, Clockmaker", {16, 16, 16}, "Clockmaker, Scroll"},
    {"Puffball, Clockmaker", {11, 11, 15}, "Clockmaker"},
    {"Puffball, Clockmaker^", {19, 23}, "Clockmaker"},
    {"Pebble, Alchemist^", {17, 19, 18, 40, 38, 60}, "Alchemist, Crown", "", 1, true},
    {"Wellspring, Alchemist^, Midges", {11, 11}, "Alchemist, Midges, Wellspring"},
    {"Verse, Verse, Wedding Ring", {40}, "Ballad, Ballad, Wedding Ring"},
    {"Bitter Draught, Ballad", {6, 12}, "Ballad"},
    {"Bitter Draught, Ballad", {30, 12}, "Ballad", "", 1, true},
    {"Bitter Draught^, Ballad", {36}, "Ballad", "", 1, true},
    {"Penny, Rag Picker, Ballad", {37, 1}, "Penny"},
    {"Rag Picker, Ballad, Boar", {36}, "Boar"},
    {"Royal Barge", {0}, ""},
    {"Verse, Laurel Wreath, Ballad", {22}, "Ballad, Laurel Wreath, Verse"},
    {"Verse, Laurel Wreath, Ballad", {34}, "Ballad, Laurel Wreath, Verse", "", 1, true},
    {"Pebble, Water Mill, Ballad", {25}, "Ballad, Pebble, Water Mill"},
    // One mill doesn't grind for another.
    {"Water Mill, Water Mill^, Ballad", {41}, "Ballad, Water Mill, Water Mill"},
    {"Jewel Box, Pearl", {11, 12, 13}, "Jewel Box, Pearl"},
    {"Pearl, Jewel Box^", {13, 16, 19}, "Jewel Box, Pearl"},
    {"Pebble, Maypole, Ballad", {16, 17}, "Ballad, Maypole, Pebble", "", 1, true},
    {"Ballad, Sluice, Ballad", {26, 26, 50, 26}, "Ballad, Ballad, Sluice"},
    {"Ballad, Cuckoo Clock, -, Ballad", {26, 26, 38, 26}, "Ballad, Ballad, Cuckoo Clock"},
    {"Cuckoo Clock^, Ballad", {14, 14, 38}, "Ballad, Cuckoo Clock"},
    {"Sluice^, Ballad", {14, 14, 50}, "Ballad, Sluice"},
    {"Dovecote, -", {6, 6, 7}, "Dovecote, Duck", "", 1, true},
    {"Astrolabe, Tally Stick, Duck", {17}, "Astrolabe, Duck, Tally Stick"},
    {"Comet, Pebble", {17, 17, 17, 34, 34}, "Comet, Pebble"},
    {"Horn of Plenty, -", {16, 16, 28}, "Ballad, Horn of Plenty", "", 1, true},
    {"Reed, Leviathan, Pearl", {23, 32}, "Leviathan, Pearl"},
    {"Pearl, Leviathan, Reed", {23, 32}, "Leviathan, Pearl"},
    {"Leviathan^, Bailiff", {16}, "Bailiff, Leviathan"},
    // Else his loot would be lost without a word.
    {"Leviathan^, Bog Imp", {32}, "Bog Imp, Leviathan"},
    {"Punt^, Bog Imp", {12}, "Bog Imp, Punt"},
    {"Rooster, Ballad", {27, 15}, "Ballad, Rooster"},
    {"Rooster^, Ballad", {39, 15}, "Ballad, Rooster"},
    {"Guild Purse", {9}, "Guild Purse"},
    {"Lockpick, Strongbox", {16}, "Penny", "", 1, true},
    // What has been upgraded grows into something upgraded.
    {"Sapling^", {2, 2, 2, 2, 2, 2, 2, 2, 2, 14, 12}, "Willow"},
    {"Duck Egg^, Berry", {18, 10}, "Duck", "", 1, true},
    {"Mussel^", {2, 2, 2, 2, 2, 2, 2, 14}, "Pearl"},
    // It takes its boost along, unlike what another leaves.
    {"Sapling*", {1, 1, 1, 1, 1, 1, 1, 1, 1, 7, 6}, "Willow*"},
    {"Mussel*", {1, 1, 1, 1, 1, 1, 1, 7}, "Pearl"},
    {"Almoner^, Pebble, Ballad", {20}, "Almoner, Ballad, Pebble"},
    {"Bittern^, -", {3}, "Bittern"},
    {"Bookbinder^, Verse, Verse", {45}, "Ballad, Bookbinder"},
    {"Bookbinder, Verse, Verse", {35}, "Ballad, Bookbinder"},
    {"Clay Pig^", {1, 1, 1, 1, 21}, "Penny"},
    {"Crayfish, Duck, Berry", {10}, "Crayfish, Duck"},
    {"Grate, Duck, Berry", {9}, "Duck, Grate"},
    {"Raven, Duck, Berry", {19}, "Duck, Raven"},
    {"Raven^, Duck, Berry", {33}, "Duck, Raven"},
    {"Crayfish^, Duck, Berry", {12}, "Crayfish, Duck"},
    {"Forger, Ballad^", {54}, "Ballad, Forger"},
    {"Forger^, Ballad^", {66}, "Ballad, Forger"},
    {"Heron^, Frog", {14}, "Heron"},
    {"Lockpick^, Strongbox^", {33}, "Penny", "", 1, true},
    {"Magpie^, Tally Stick", {8}, "Magpie, Tally Stick"},
    {"Marsh Gas^, Pebble", {8}, ""},
    {"Moneylender^, -, Ballad", {30}, "Ballad, Promissory Note"},
    {"Moon^, Rushlight", {41}, "Moon, Rushlight"},
    {"Otter^, Minnow", {10}, "Otter"},
    {"Puffball^", {6, 6, 6, 6, 10}, ""},
    {"Quill^, Tally Stick", {6}, "Quill, Tally Stick"},
    {"Reflection^, Ballad", {42}, "Ballad, Reflection"},
    {"Signpost^, Lodestone", {5}, "Lodestone, Signpost"},
    {"Sloe Gin^, Ballad", {24}, "Ballad"},
    {"Tax Clerk^, Quill, Tally Stick", {12}, "Quill, Tally Stick, Tax Clerk"},
    {"Pebble, Signpost, Pebble", {5}, "Pebble, Pebble, Signpost, Signpost, Signpost", "Weathervane"},
    {"Duck, Berry", {10, 8}, "Duck, Duck", "Feed Bag", 2},
    {"Magpie, Tally Stick", {12, 21}, "Magpie, Magpie, Tally Stick", "False Bottom"},
    {"Quill, Tally Stick", {11, 15}, "Quill, Quill, Tally Stick, Tally Stick", "Penknife", 3},
    {"Pebble, Ballad", {29}, "Ballad, Pebble, Pebble", "Looking Glass"},
    {"Duck, Berry", {8, 6, 13}, "Duck, Duck", "Wicker Basket", 2},
    {"Marsh Gas, Duck, Berry", {9, 6}, "Sapling, Willow", "Compost Heap", 5},
    {"Pebble, Pebble, Pebble", {6, 6}, "Pebble, Pebble, Pebble, Surveyor", "Surveyor's Chain", 1, true},
    {"Pebble", {2, 2, 2}, "Pebble, Scroll", "Golden Quill", 5},
    {"Pebble", {2, 2}, "Pebble", "First Edition", 1, true},
    {"-", {8}, "Scroll", "Inkwell", 1, true, 1, true},
    {"-", {0, 0, 0, 0}, "Crown", "Mussel Rake", 5, false, 1, true},
    {"Crown", {30, 30}, "Beacon, Crown", "Mere Stone", 5, true},
    {"Ballad", {12, 12, 24, 12, 12, 24}, "Ballad", "Rain Barrel", 4},
    {"Ballad", {24, 12, 12}, "Ballad", "Teapot", 3},
    {"Ballad, Ballad", {24, 30, 36}, "Ballad, Ballad", "Bellows", 3},
    {"Ballad", {12}, "Ballad", "Wishbone"},
    {"Ballad", {24}, "Ballad", "Wishbone", 1, true},
    {"Ballad, Pebble, Ballad, Pebble", {50}, "Ballad, Ballad, Pebble, Pebble", "Victors' Stand"},
    {"Pebble, Ballad, Pebble", {26}, "Ballad, Pebble, Pebble", "Silk Cushion", 2},
    // What is staked multiplies the spin's coins, and no meal for good.
    {"Duck, Berry", {5, 3}, "Duck", "", 1, false, 3},
    {"Otter, Minnow", {6, 5}, "Otter", "", 1, false, 3},
    {"Ballad", {24, 12}, "Ballad", "Teapot", 3, false, 3},
    {"Ballad, Ballad", {36, 54}, "Ballad, Ballad", "Bellows", 3, false, 3},
};

TEST(Cards, TellWhatBecomesOfThings) {
  for (const Story& story : Stories) {
    SCOPED_TRACE(story.Row);
    std::vector<std::string> names;
    for (const auto part : std::views::split(story.Row, std::string_view(", ")))
      names.emplace_back(part.begin(), part.end());
    CardBench bench({static_cast<std::int32_t>(names.size()), 1});
    if (story.IsLowest) bench.Fate.Drawn = Fate::Lowest;
    bench.Stake = story.Stake;
    // Some items pay by the toll, which is tuned now and then.
    constexpr float toldToll = 46.5f;  // is cut to a whole number
    const float ownToll = static_cast<float>(GetStageMetadata(bench.Context())->Cost);
    bench.Game->ActiveModifiers.NumericModifiers().ChangeModifierValue(NumericParameterType::StageCurrencyCost,
                                                                       toldToll / ownToll - 1);
    const auto& content = bench.Get<GameMetadataController>();
    for (std::int32_t x = 0; x < std::ssize(names); ++x) {
      std::string& name = names[static_cast<std::size_t>(x)];
      const bool isUpgraded = name.ends_with('^'), isBoosted = name.ends_with('*');
      if (isUpgraded || isBoosted) name.pop_back();
      if (name == "-") continue;
      const auto type = platform::As<const SymbolEntityMetadata>(content.GetAnyEntityById(bench.IdOf(name)));
      const auto booster = isBoosted ? std::optional(bench.BoosterOf("pressed_flower")) : std::nullopt;
      bench.Place({x, 0}, *type).References = SymbolMetadataReferences(type->Id, booster, isUpgraded);
    }
    if (!story.Relic.empty()) bench.Carry(story.Relic, story.Level - 1);
    for (IEntityDecorator& item : bench.Board().CurrentEntities()) {
      item.TryActivate(ComponentLifecycleType::OnCreated, bench.ContextOf(item, item));
    }
    Gains paid = story.Paid;
    const auto toll = GetStageMetadata(bench.Context())->GetModifiedCost(bench.Context());
    if (story.IsAFifthPaid) paid.back() += (toll + 4) / 5;
    Gains earned;
    while (earned.size() < paid.size()) {
      earned.push_back(bench.Spin());
      bench.Game->StageData.Balance += earned.back() * story.Stake;
    }
    EXPECT_EQ(earned, paid);
    std::vector<std::string> owned;
    for (const Symbol& symbol : bench.Game->Inventory.GetSymbols()) {
      owned.push_back(content.GetAnyEntityById(symbol.TypeId())->Name + (symbol.References.BoosterId() ? "*" : ""));
    }
    std::ranges::sort(owned);
    EXPECT_EQ(fmt::format("{}", fmt::join(owned, ", ")), story.Owned);
  }
}

// In whichever spin it comes to lie next to him, also after he has robbed for long.
TEST(Cards, NameWhatHelpsAgainstABoss) {
  const std::pair<Card, Card> bosses[] = {
      {{"Old Whiskers", ""}, {"Duck", ""}},      {{"Madam Hush", ""}, {"Verse", ""}},
      {{"Robber Baron", ""}, {"Candle", ""}},    {{"Customs Officer", ""}, {"Pearl", ""}},
      {{"Lucky Jack", ""}, {"Knucklebone", ""}}, {{"Boar", ""}, {"Reed", ""}}};
  const Card Ballad{"Ballad", ""};
  for (const auto& [boss, helper] : bosses) {
    for (int spinsBefore = 0; spinsBefore < 4; ++spinsBefore) {
      SCOPED_TRACE(fmt::format("{} beside a {} after {} spins", boss.Name, helper.Name, spinsBefore));
      const auto earn = [&](bool isThere) {
        CardBench bench({3, 2});
        bench.Game->StageData.StageMetaDataIndex = 5;  // whose toll is out of reach
        std::int64_t& coins = bench.Game->StageData.Balance;
        if (isThere) bench.Put({1, 0}, {.Symbol = &boss});
        bench.Put({2, 1}, {.Symbol = &Ballad});
        for (int i = 0; i < spinsBefore; ++i) coins += bench.Spin();
        const auto kept = [&bench] {
          std::int64_t sum = 0;
          for (const Symbol& symbol : bench.Game->Inventory.GetSymbols()) sum += symbol.Counter();
          return sum;
        };
        const std::int64_t toGiveBack = kept();
        bench.Put({1, 1}, {.Symbol = &helper});
        const std::int64_t earned = bench.Spin() - toGiveBack;
        EXPECT_EQ(kept(), 0);
        return earned;
      };
      EXPECT_GE(earn(true), earn(false));
    }
  }
}

TEST(Cards, CountRowsAndColumnsAsTheyPromise) {
  struct {
    std::vector<std::string_view> Names;  // on three rows of two
    std::vector<std::int64_t> Paid;
  } const boards[] = {{{"Ballad", "Ballad", "Customs Officer", "Ballad", "Ballad", "Ballad"}, {0, 0, 0, 12, 0, 0}},
                      {{"Ballad", "Ballad", "Customs Officer", "Ballad", "Pearl", "Ballad"}, {12, 12, 0, 12, 6, 12}}};
  for (const auto& [names, paid] : boards) {
    CardBench bench({2, 3});
    for (std::int32_t at = 0; at < std::ssize(names); ++at) {
      const Card card{names[static_cast<std::size_t>(at)], ""};
      bench.Put({at % 2, at / 2}, {.Symbol = &card});
    }
    bench.Spin();
    EXPECT_THAT(bench.CellGains(), testing::ElementsAreArray(paid)) << names[2];
  }
}

TEST(Cards, LetAnHourglassMultiplyItsColumnWithOneSpinLeft) {
  const Card hourglass{"Hourglass", ""}, ballad{"Ballad", ""};
  for (const auto& [spinsLeft, inColumn] : {std::pair(2, 12), {1, 24}}) {
    CardBench bench({2, 3});
    for (int at = 0; at < 6; ++at) bench.Put({at % 2, at / 2}, {.Symbol = at == 2 ? &hourglass : &ballad});
    bench.Game->StageData.RemainingStageSpins = spinsLeft;
    bench.Spin();
    EXPECT_THAT(bench.CellGains(), testing::ElementsAre(inColumn, 12, 2, 12, inColumn, 12));
  }
}

TEST(Cards, LetAPuntSellNobodyWhoPaysAsMuchAsItGives) {
  const Card punt{"Punt", ""};
  for (const auto& [meals, gain] : {std::pair(58, 72 + 59), {59, 72}}) {
    const Card duck{"Duck", "", {}, {}, meals};
    CardBench bench({2, 1});
    bench.Put({0, 0}, {.Symbol = &duck});
    bench.Put({1, 0}, {.Symbol = &punt});
    EXPECT_EQ(bench.Spin(), gain) << meals;
  }
}

TEST(Cards, PayNoMoreForAStakeThanTheStake) {
  const Card Gilder{"Gilder", ""};
  for (const std::int32_t stake : {1, 2, 3}) {
    SCOPED_TRACE(stake);
    CardBench bench({1, 1});
    bench.Fate.Drawn = 0.6f;
    bench.Stake = stake;
    bench.Put({0, 0}, {.Symbol = &Gilder});
    bench.Carry("Inkwell", 0);
    EXPECT_EQ(bench.Spin(), 9);
  }
}

TEST(Cards, PayMoreWithOneSpinLeft) {
  const Card lastFerry{"Last Ferry", ""}, ballad{"Ballad", ""};
  const auto expectMore = [](CardBench& bench) {
    std::int64_t before = 0;
    for (const std::int32_t spinsLeft : {2, 1}) {
      bench.Game->StageData.RemainingStageSpins = spinsLeft;
      const std::int64_t paid = bench.Spin();
      if (spinsLeft == 1) EXPECT_GT(paid, before);
      before = paid;
    }
  };
  CardBench bench({1, 1});
  bench.Put({0, 0}, {.Symbol = &lastFerry});
  expectMore(bench);
  bench.Clear();
  bench.Put({0, 0}, {.Symbol = &ballad});
  bench.Carry("Eel Pie", 0);
  expectMore(bench);
}

TEST(Cards, LetAClockmakerHurryWhateverCountsDown) {
  // It would only harm, or comes too late.
  const std::set<std::string_view> unhurried{"Bog Imp", "Promissory Note", "Rushlight", "Old Sampler"};
  const Card Clockmaker{"Clockmaker", ""};
  int hurried = 0;
  CardBench bench({2, 1});
  for (const auto& [id, symbol] : bench.Get<GameMetadataController>().Symbols()) {
    if (unhurried.contains(symbol->Name)) continue;
    const auto countAfterASpin = [&, type = symbol](std::optional<int> levelOfClockmaker) {
      bench.Clear();
      Symbol& counting = bench.Place({0, 0}, *type);
      if (levelOfClockmaker) bench.Put({1, 0}, {.Symbol = &Clockmaker, .Level = *levelOfClockmaker});
      counting.SetCounter(9);
      bench.Spin();
      return counting.Counter();
    };
    if (countAfterASpin({}) != 8) continue;
    for (const int level : {0, 1}) EXPECT_EQ(countAfterASpin(level), 7 - level) << symbol->Name;
    ++hurried;
  }
  EXPECT_GT(hurried, 10);
}

// Else a run with three of them would offer nothing but Epic symbols.
TEST(Cards, CallNoMoreLuckForMoreScrolls) {
  const Card Nearly{"Scroll", "", {}, {}, 1}, Soon{"Scroll", "", {}, {}, 2};
  CardBench bench({2, 1});
  bench.Put({0, 0}, {.Symbol = &Nearly});
  bench.Put({1, 0}, {.Symbol = &Soon});
  std::vector<std::size_t> promised;
  for (int spin = 0; spin < 6; ++spin) {
    bench.Spin();
    promised.push_back(bench.Game->SymbolPickData.ForcedRarities.size());
  }
  EXPECT_THAT(promised, testing::ElementsAre(3, 3, 3, 3, 6, 6));

  CardBench alone({1, 1});
  alone.Put({0, 0}, {.Symbol = &Nearly});
  for (int spin = 0; spin < 6; ++spin) alone.Spin();
  EXPECT_EQ(alone.Game->SymbolPickData.ForcedRarities.size(), 6u) << "of the first spin and the sixth";
}

TEST(Cards, LeaveWhatTheyPromiseWhenTheyGo) {
  const auto leaves = [](const Card& card) {
    CardBench bench({1, 1});
    bench.Put({0, 0}, {.Symbol = &card});
    for (int spin = 0; spin < 2; ++spin) bench.Spin();
    const Inventory& left = bench.Game->Inventory;
    const auto legendary = std::ranges::count(bench.Game->SymbolPickData.ForcedRarities, RarityType::Legendary);
    return std::tuple(left.InGameCurrencyAmount, left.RerollTokens, left.RemoveTokens, legendary);
  };
  EXPECT_EQ(leaves({"Royal Barge", ""}), std::tuple(0, 0, 1, 3));
}

// Each comes true below its chance, and not above.
struct Chance {
  std::string_view Relic;
  std::string_view Number;
  bool (*ComesTrue)(CardBench& bench);
};

template <const char* Name, RarityType Rarity>
bool ShowsAnother(CardBench& bench) {
  const Card symbol{Name, ""};
  bench.Put({0, 0}, {.Symbol = &symbol});
  bench.Spin();
  return bench.Game->SymbolPickData.ForcedRarities == std::vector{Rarity};
}
constexpr char AnEpicOne[] = "Ballad", ALegendaryOne[] = "Crown";

const Chance Chances[] = {
    {"Spyglass", "Chance", ShowsAnother<AnEpicOne, RarityType::Epic>},
    {"Spyglass", "Chance", ShowsAnother<ALegendaryOne, RarityType::Legendary>},
    {"Watering Can", "Chance",
     [](CardBench& bench) {
       const SymbolMetadataReferences lily(bench.IdOf("Lily"));
       bench.Get<EntityFactory>().Create(bench.Context(), lily);
       return bench.Game->Inventory.Symbols().back()->References.IsUpgraded();
     }},
};

TEST(Cards, KeepTheirChances) {
  for (const auto& [relic, number, comesTrue] : Chances) {
    for (int level = 0; level < 5; ++level) {
      SCOPED_TRACE(fmt::format("{}'s {} at level {}", relic, number, level + 1));
      for (const bool isExpected : {true, false}) {
        CardBench bench({1, 1});
        bench.Player.Progress.StatisticsTracker.GamesPlayed = 2;  // the tutorial leaves nothing to chance
        const double chance = bench.Carry(relic, level)(number);
        bench.Fate.Drawn = static_cast<float>(chance + (isExpected ? -0.001 : 0.001));
        EXPECT_EQ(comesTrue(bench), isExpected);
      }
    }
  }
}

// A new item joins by its line.
TEST(Cards, AreAllCompared) {
  std::string known = "Last Ferry, Hourglass, Eel Pie, Customs Officer, ";  // have their own tests above
  for (const std::string_view name : NamesWithDeeds()) known += fmt::format("{}, ", name);
  for (const Chance& chance : Chances) known += fmt::format("{}, ", chance.Relic);
  for (const Card& card : Symbols) known += fmt::format("{}, ", card.Name);
  for (const RelicCard& card : Relics) known += fmt::format("{}, ", card.Name);
  for (const Story& story : Stories) known += fmt::format("{}, {}, {}, ", story.Row, story.Relic, story.Owned);
  std::vector<std::string> missing;
  const auto look = [&](const auto& items) {
    for (const auto& item : items) {
      if (known.find(item->Name + ", ") == known.npos) missing.push_back(item->Name);
    }
  };
  look(OwnContent().Symbols);
  look(OwnContent().Relics);
  EXPECT_THAT(missing, testing::IsEmpty());
  EXPECT_EQ(OwnContent().EntityBoosters.size(), std::size(Boosters));
}

}  // namespace

}  // namespace engine
