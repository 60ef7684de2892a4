/*
 * Builds the rows of a history and converts them to their stored form. The factories leave
 * NumActors at 1, and rows for destroying and spawning keep a value of 0. Map reads the ids
 * through the entity pointers, so it must run while the entities still exist.
 */
#include "engine/model/board/cell_history.h"

#include "engine/model/board/entity_decorator.h"

namespace engine {

std::optional<CellHistoryRow> CellHistoryRow::CreateBaseWorth(Entity actor, std::int32_t value) {
  if (value == 0) return std::nullopt;
  // There is no target, so Map stores the empty id for it.
  return CellHistoryRow{RowType::BaseWorth, actor, nullptr, static_cast<float>(value)};
}

CellHistoryRow CellHistoryRow::CreateAdd(Entity actor, Entity target, std::int64_t value) {
  // A float holds whole numbers exactly up to 16777216, and larger values may be rounded.
  return {RowType::Adder, actor, target, static_cast<float>(value)};
}

CellHistoryRow CellHistoryRow::CreateMultiply(Entity actor, float value, Entity target) {
  return {RowType::Multiplier, actor, target, value};
}

CellHistoryRow CellHistoryRow::CreateDestroy(Entity actor, Entity target) { return {RowType::Destroy, actor, target}; }

CellHistoryRow CellHistoryRow::CreateSpawn(Entity actor, Entity target) { return {RowType::Spawn, actor, target}; }

HistoryRowDTO HistoryRowDTO::Map(const CellHistoryRow& toMap) {
  const auto idOf = [](CellHistoryRow::Entity entity) {
    return entity ? entity->WrappedEntity().InstanceId : InstanceId::EmptyId;
  };
  return {toMap.Type, idOf(toMap.Actor), idOf(toMap.Target), toMap.Value, toMap.NumActors};
}

}  // namespace engine
