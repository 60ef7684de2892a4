/*
 * Works out what a container has earned, creates its history on demand, and describes both gains
 * and container as text. The result is computed from the two fields on each call and is not
 * stored.
 */
#include "engine/model/board/cell.h"

#include <fmt/format.h>

#include <cmath>
#include <limits>

#include "engine/foundations/math_utils.h"
#include "engine/model/board/cell_history.h"
#include "engine/model/board/entity_decorator.h"

namespace engine {

std::int64_t CellGains::CalculatedResult() const {
  constexpr std::int64_t limit = std::numeric_limits<std::int32_t>::max();
  // A loss is not scaled: -5 with a multiplier of 3 stays -5.
  if (BaseValue <= 0) return BaseValue;
  // 3 with a multiplier of 1.5 gives 4.5 and so 5, while 2000000000 with a multiplier of 2 ends at
  // the limit.
  const float product = std::ceil(static_cast<float>(BaseValue) * Multipliers);
  // As a float, the limit is rounded up by one. The comparison is also false for NaN, which gives the limit too.
  return product < static_cast<float>(limit) ? CutToWhole<std::int64_t>(product) : limit;
}

std::string CellGains::ToString() const {
  return fmt::format("{}: {}, {}: {}, {}: {}", "BaseValue", BaseValue, "Multipliers", Multipliers, "CalculatedResult",
                     CalculatedResult());
}

const platform::Ref<CellHistory>& IBoardContainer::History() {
  // Once created, the same history stays with the container, so earlier holders keep receiving its
  // new rows.
  if (!_history) _history = platform::Make<CellHistory>();
  return _history;
}

std::string IBoardContainer::ToString() const {
  const std::string entity = Entity ? Entity->ToString() : "";
  const auto position = Position();
  if (!position) return fmt::format("{}: {}, {}: {}", "Entity", entity, "Gains", Gains.ToString());
  return fmt::format("{}: {}, {}: {}, {}: {}", "Entity", entity, "Position", position->ToString(), "Gains",
                     Gains.ToString());
}

}  // namespace engine
