/*
 * Sums the results of cells and relics, then applies the board's multiplier and the stake.
 */
#include "engine/dto/board_gain.h"

#include <cmath>

#include "engine/dto/board_dto.h"
#include "engine/foundations/math_utils.h"

namespace engine {

std::int64_t GainOf(const BoardDTO& board) {
  std::int64_t sum = 0;
  for (const CellDTO& cell : board.Cells) sum = SafeLongAddition(sum, cell.Gains.CalculatedResult);
  for (const auto& relic : board.Equipment) {
    if (relic) sum = SafeLongAddition(sum, relic->Gains.CalculatedResult);
  }
  // Rounding up comes before the stake: 5 × 1.5 becomes 8, which a stake of 2 makes 16, not 15.
  const float gain = std::ceil(static_cast<float>(sum) * board.EntireBoardMultiplier);
  return SafeLongMultiplication(CutToWhole<std::int64_t>(gain), board.SpinAmountInvested);
}

}  // namespace engine
