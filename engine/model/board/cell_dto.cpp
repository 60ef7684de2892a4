/*
 * Copies the gains and the position as they are at the moment of the call, so later changes to
 * them do not appear in the copy.
 */
#include "engine/model/board/cell_dto.h"

#include <fmt/format.h>

#include "engine/model/board/cell.h"
#include "engine/model/board/cell_history.h"
#include "engine/model/board/entity_decorator.h"
#include "engine/model/entity/entity_dto.h"

namespace engine {

CellGainsDTO CellGainsDTO::Map(const CellGains& toMap) {
  return {toMap.BaseValue, toMap.Multipliers, toMap.CalculatedResult()};
}

std::string CellGainsDTO::ToString() const {
  // A base value of 5 and a multiplier of 1.5 read "5 * 1.5 = 8".
  return fmt::format("{} * {} = {}", BaseValue, Multipliers, CalculatedResult);
}

// The container is not const, because History() may have to create the history.
CellDTO CellDTO::Map(IBoardContainer& toCopy) {
  return {toCopy.Entity ? InGameEntityDTO::Create(toCopy.Entity->WrappedEntity()) : nullptr,
          CellGainsDTO::Map(toCopy.Gains), toCopy.History(), toCopy.Position()};
}

}  // namespace engine
