// Cells as the client sees them.
#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "engine/model/primitives/vector2.h"
#include "platform/core/ref.h"

namespace engine {

class CellHistory;
class IBoardContainer;
struct CellGains;
struct InGameEntityDTO;

struct CellGainsDTO {
  std::int64_t BaseValue = 0;
  float Multipliers = 1;
  std::int64_t CalculatedResult = 0;

  static CellGainsDTO Map(const CellGains& toMap);
  std::string ToString() const;
};

struct CellDTO {
  platform::Ref<InGameEntityDTO> Item;  // absent for an empty cell
  CellGainsDTO Gains;
  // The container's own history, so rows that are added later appear here too.
  platform::Ref<const CellHistory> History;
  std::optional<SimpleVector2Int> Positon;

  // Also works for the slot of a relic.
  static CellDTO Map(IBoardContainer& toCopy);
};

}  // namespace engine
