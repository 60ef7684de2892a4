#include "engine/model/board/cell.h"

#include <fmt/format.h>

#include <cmath>
#include <limits>

#include "engine/model/entity/entity_decorator.h"

namespace engine {

std::int64_t CellGains::CalculatedResult() const {
  constexpr std::int64_t limit = std::numeric_limits<std::int32_t>::max();
  if (BaseValue <= 0) return BaseValue;
  const float product = std::ceil(static_cast<float>(BaseValue) * Multipliers);
  // As a float the limit is one more than it is, and nothing lies between; what is no number counts as beyond it too.
  return product < static_cast<float>(limit) ? static_cast<std::int64_t>(product) : limit;
}

std::string CellGains::ToString() const {
  return fmt::format("{}: {}, {}: {}, {}: {}", "BaseValue", BaseValue, "Multipliers", Multipliers, "CalculatedResult",
                     CalculatedResult());
}

std::optional<CellHistoryRow> CellHistoryRow::CreateBaseWorth(Entity actor, std::int32_t value) {
  if (value == 0) return std::nullopt;
  return CellHistoryRow{RowType::BaseWorth, std::move(actor), nullptr, static_cast<float>(value)};
}

CellHistoryRow CellHistoryRow::CreateAdd(Entity actor, Entity target, std::int64_t value) {
  return {RowType::Adder, std::move(actor), std::move(target), static_cast<float>(value)};
}

CellHistoryRow CellHistoryRow::CreateMultiply(Entity actor, float value, Entity target) {
  return {RowType::Multiplier, std::move(actor), std::move(target), value};
}

CellHistoryRow CellHistoryRow::CreateDestroy(Entity actor, Entity target) {
  return {RowType::Destroy, std::move(actor), std::move(target)};
}

CellHistoryRow CellHistoryRow::CreateSpawn(Entity actor, Entity target) {
  return {RowType::Spawn, std::move(actor), std::move(target)};
}

CellHistory& IBoardContainer::History() {
  if (!_history) _history = platform::Make<CellHistory>();
  return *_history;
}

platform::Ref<const CellHistory> IBoardContainer::SharedHistory() {
  History();
  return _history;
}

std::string IBoardContainer::ToString() const {
  const std::string entity = Entity ? Entity->ToString() : "";
  if (!_position) return fmt::format("{}: {}, {}: {}", "Entity", entity, "Gains", Gains.ToString());
  return fmt::format("{}: {}, {}: {}, {}: {}", "Entity", entity, "Position", _position->ToString(), "Gains",
                     Gains.ToString());
}

}  // namespace engine
