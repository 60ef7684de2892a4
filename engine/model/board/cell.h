// A container holds an entity during a spin, with the coins that it has earned and their history. Relics have
// containers too, but without a position, so that effects and totals can treat cells and relics in the same way.
#pragma once

#include <cstdint>
#include <cstdlib>
#include <optional>
#include <string>

#include "engine/model/primitives/vector2.h"
#include "platform/core/ref.h"

namespace engine {

class CellHistory;
class IEntityDecorator;

struct CellGains {
  std::int64_t BaseValue = 0;
  float Multipliers = 1;

  // The result is rounded up, and is at most 2147483647. A base value of zero or less is returned unchanged.
  std::int64_t CalculatedResult() const;
  std::string ToString() const;
};

class IBoardContainer {
 public:
  IBoardContainer(const IBoardContainer&) = delete;
  IBoardContainer& operator=(const IBoardContainer&) = delete;

  platform::Ref<IEntityDecorator> Entity;
  CellGains Gains;

  // Created when it is first needed, because simulated spins keep no history.
  const platform::Ref<CellHistory>& History();

  // Absent for a relic.
  std::optional<SimpleVector2Int> Position() const { return _place == Nowhere ? std::nullopt : std::optional(_place); }
  // The position as one number, so that neighbours are found quickly. Cells are numbered along rows that are longer
  // than any real board. So the numbers of neighbours differ by 1, or by the length of a row plus or minus 1, or by
  // exactly that length.
  std::int32_t Spot() const { return SpotAt(_place); }
  static constexpr std::int32_t SpotOfNobody() { return SpotAt(Nowhere); }
  // Whether the two are neighbours on the board, including diagonal ones.
  static bool AreBeside(std::int32_t spot, std::int32_t other) {
    const auto apart = static_cast<std::uint32_t>(std::abs(spot - other));
    return apart == 1 || apart - (RowOfSpots - 1) <= 2;
  }

  std::string ToString() const;

 protected:
  IBoardContainer() = default;
  ~IBoardContainer() = default;

  // The position of containers without one. It is far from every cell, so that checks for neighbours need no special
  // case.
  static constexpr SimpleVector2Int Nowhere{0, -100'000};
  SimpleVector2Int _place = Nowhere;

 private:
  static constexpr std::int32_t RowOfSpots = 4096;
  static constexpr std::int32_t SpotAt(SimpleVector2Int place) { return place.x + place.y * RowOfSpots; }

  platform::Ref<CellHistory> _history;
};

// Holds a relic.
class BaseEntityContainer final : public IBoardContainer {};

class Cell final : public IBoardContainer {
 public:
  explicit Cell(SimpleVector2Int position = {}) { PlaceAt(position); }

  void PlaceAt(SimpleVector2Int position) { _place = position; }
};

}  // namespace engine
