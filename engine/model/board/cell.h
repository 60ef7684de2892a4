// What holds an entity during a spin, with what it earned and how that came about. Relics have containers too, without
// a position, so that effects and totals treat cells and relics alike.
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

  // Rounded up, and never above 2147483647; a base of zero or less stays as it is.
  std::int64_t CalculatedResult() const;
  std::string ToString() const;
};

class IBoardContainer {
 public:
  IBoardContainer(const IBoardContainer&) = delete;
  IBoardContainer& operator=(const IBoardContainer&) = delete;

  platform::Ref<IEntityDecorator> Entity;
  CellGains Gains;

  // Made when first asked for: spins that are only tried out keep none.
  const platform::Ref<CellHistory>& History();

  // Absent for a relic.
  std::optional<SimpleVector2Int> Position() const { return _place == Nowhere ? std::nullopt : std::optional(_place); }
  // The place as one number, for those who look for neighbours by the hundred: cells are counted along rows that are
  // longer than any board's, so neighbours are one apart, or a row give or take one.
  std::int32_t Spot() const { return SpotAt(_place); }
  static constexpr std::int32_t SpotOfNobody() { return SpotAt(Nowhere); }
  // One step apart on the board, which may be a diagonal one.
  static bool AreBeside(std::int32_t spot, std::int32_t other) {
    const auto apart = static_cast<std::uint32_t>(std::abs(spot - other));
    return apart == 1 || apart - (RowOfSpots - 1) <= 2;
  }

  std::string ToString() const;

 protected:
  IBoardContainer() = default;
  ~IBoardContainer() = default;

  // Out of reach of every cell, so that whoever asks for neighbours need not ask first whether there is a place at all.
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
