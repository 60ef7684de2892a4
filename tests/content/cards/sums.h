// Calculates what the cards promise for a board of items. It is independent of how the engine calculates: one line says
// what an item does for which cells, in the words of its card.
#pragma once

#include <cmath>
#include <functional>
#include <map>

#include "tests/support/spin_bench.h"

namespace engine::cards {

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
  int Count = 0;  // the symbol's counter at the start
};

struct Tile {
  const Card* Symbol = nullptr;  // absent in an empty cell
  int Level = 0;
  const Card* Booster = nullptr;
};

inline bool HasWord(std::string_view text, std::string_view word) {
  return (" " + std::string(text) + " ").find(" " + std::string(word) + " ") != std::string::npos;
}

constexpr int ARelic = -1;  // the `asker`, if it is a relic

class Sums {
 public:
  Sums(SimpleVector2Int size, std::vector<Tile> tiles, bool isLowest)
      : IsLowest(isLowest), Size(size), _tiles(std::move(tiles)), _coins(_tiles.size()), _worth(_tiles.size()) {
    _factors.assign(_tiles.size(), 1);
  }

  const bool IsLowest;  // every random number is the lowest possible, or the highest
  const SimpleVector2Int Size;
  std::map<std::string_view, std::function<double(std::string_view)>> Relics;  // with the numbers on their cards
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
  // The number of symbols of the same kind that are connected with this one, including itself.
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

  // The coins of all symbols, as the engine has rounded them.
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

double ForEachStageReached(const Sums& sums, double number);
// A symbol's own worth grows with each cleared stage, because the tolls grow too.
double Grown(const Sums& sums, double worth);
Effect Multiplies(Where where, std::string_view what, Numbers factor);
Effect EarnsForEach(Where where, std::string_view what, Numbers coins);
// Twice as many coins when upgraded, and as many more for each stage reached.
Effect PaysByStage(Where where, std::string_view what, double coins = 1);
Effect EarnsByStageForEach(Where where, std::string_view what);
Effect PaysOtherKinds(std::string_view what, double coins);
Effect Both(Effect first, Effect second);
Effect Rolls(Numbers highest, Numbers share);
inline const Effect GrowsWithTheRun = [](Sums& sums, int me, int) { sums.Pay(me, ForEachStageReached(sums, 1)); };

}  // namespace engine::cards
