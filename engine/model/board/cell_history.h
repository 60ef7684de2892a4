// Explains the value of a container, row by row, as the client shows it.
#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "engine/model/entity/instance_id.h"
#include "platform/core/enumeration.h"
#include "platform/core/ref.h"

namespace engine {

class IEntityDecorator;

// One entry of a history. It belongs to the container of the target, or for a base worth to the actor's.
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

  using Entity = platform::Ptr<const IEntityDecorator>;

  RowType Type = RowType::BaseWorth;
  Entity Actor;
  Entity Target;
  float Value = 0;
  std::int32_t NumActors = 1;

  // Returns nothing for a worth of 0.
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

// A stored row. It contains instance ids, because the entities exist only during their spin.
struct HistoryRowDTO {
  CellHistoryRow::RowType Type = CellHistoryRow::RowType::BaseWorth;
  InstanceId Actor = InstanceId::EmptyId;
  InstanceId Target = InstanceId::EmptyId;
  float Value = 0;
  std::int32_t NumActors = 1;

  static HistoryRowDTO Map(const CellHistoryRow& toMap);
};

// Cells in events share this history with the container, so they also show rows that are added later in the spin.
class CellHistory : public platform::Object {
 public:
  const std::vector<HistoryRowDTO>& History() const { return _history; }
  void Add(const HistoryRowDTO& row) { _history.push_back(row); }

 private:
  std::vector<HistoryRowDTO> _history;
};

}  // namespace engine
