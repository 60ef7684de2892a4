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
  // One step apart on the board, which may be a diagonal one.
  bool IsBeside(const IBoardContainer& other) const {
    const std::int32_t x = std::abs(_place.x - other._place.x);
    const std::int32_t y = std::abs(_place.y - other._place.y);
    return x <= 1 && y <= 1 && x + y > 0;
  }

  std::string ToString() const;

 protected:
  IBoardContainer() = default;
  ~IBoardContainer() = default;

  // Out of reach of every cell, so that whoever asks for neighbours, as each spin does by the thousand, need not ask
  // first whether there is a place at all.
  static constexpr SimpleVector2Int Nowhere{-1'000'000, -1'000'000};
  SimpleVector2Int _place = Nowhere;

 private:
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
