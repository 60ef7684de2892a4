// What holds an entity during a spin, with what it earned and how that came about. Relics have containers too, without
// a position, so that effects and totals treat cells and relics alike.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/model/primitives/vector2.h"
#include "platform/enumeration.h"
#include "platform/ref.h"

namespace engine {

class IEntityDecorator;

struct CellGains {
  std::int64_t BaseValue = 0;
  float Multipliers = 1;

  // Rounded up, and never above 2147483647; a base of zero or less stays as it is.
  std::int64_t CalculatedResult() const;
  std::string ToString() const;
};

// One line of the explanation of a container's value.
struct CellHistoryRow {
  enum class RowType : std::int32_t {
    BaseWorth,
    Multiplier,
    Sum,
    Adder,
    Destroy,
    Spawn,
    GeneratedCoins,
    MultiplierSum
  };

  using Entity = platform::Ref<const IEntityDecorator>;

  RowType Type = RowType::BaseWorth;
  Entity Actor;
  Entity Target;
  float Value = 0;
  std::int32_t NumActors = 1;

  // Nothing for a worth of 0.
  static std::optional<CellHistoryRow> CreateBaseWorth(Entity actor, std::int32_t value);
  static CellHistoryRow CreateAdd(Entity actor, Entity target, std::int64_t value);
  static CellHistoryRow CreateMultiply(Entity actor, float value, Entity target);
  static CellHistoryRow CreateDestroy(Entity actor, Entity target);
  static CellHistoryRow CreateSpawn(Entity actor, Entity target);
};
constexpr auto ValuesOf(CellHistoryRow::RowType) {
  using enum CellHistoryRow::RowType;
  return platform::Enumeration<BaseWorth, Multiplier, Sum, Adder, Destroy, Spawn, GeneratedCoins, MultiplierSum>;
}

class CellHistory : public platform::Object {
 public:
  const std::vector<CellHistoryRow>& History() const { return _history; }
  void Add(CellHistoryRow row) { _history.push_back(std::move(row)); }

 private:
  std::vector<CellHistoryRow> _history;
};

class IBoardContainer {
 public:
  IBoardContainer() = default;
  IBoardContainer(const IBoardContainer&) = delete;
  virtual ~IBoardContainer() = default;

  platform::Ref<IEntityDecorator> Entity;
  CellGains Gains;

  // Made when first asked for: spins that are only tried out keep none.
  CellHistory& History();
  platform::Ref<const CellHistory> SharedHistory();

  // Absent for a relic.
  const std::optional<SimpleVector2Int>& Position() const { return _position; }

  std::string ToString() const;

 protected:
  explicit IBoardContainer(SimpleVector2Int position) : _position(position) {}

 private:
  platform::Ref<CellHistory> _history;
  std::optional<SimpleVector2Int> _position;
};

// Holds a relic.
class BaseEntityContainer final : public IBoardContainer {};

class Cell final : public IBoardContainer {
 public:
  explicit Cell(SimpleVector2Int position) : IBoardContainer(position) {}
};

}  // namespace engine
