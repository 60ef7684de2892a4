// What holds an entity during a spin, with what it earned and how that came about. Relics have containers too, without
// a position, so that effects and totals treat cells and relics alike.
#pragma once

#include <cstdint>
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
  const std::optional<SimpleVector2Int>& Position() const { return _position; }

  std::string ToString() const;

 protected:
  explicit IBoardContainer(std::optional<SimpleVector2Int> position) : _position(position) {}
  ~IBoardContainer() = default;

  std::optional<SimpleVector2Int> _position;

 private:
  platform::Ref<CellHistory> _history;
};

// Holds a relic.
class BaseEntityContainer final : public IBoardContainer {
 public:
  BaseEntityContainer() : IBoardContainer(std::nullopt) {}
};

class Cell final : public IBoardContainer {
 public:
  explicit Cell(SimpleVector2Int position = {}) : IBoardContainer(position) {}

  void PlaceAt(SimpleVector2Int position) { _position.emplace(position); }
};

}  // namespace engine
