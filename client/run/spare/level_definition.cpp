/*
 * Works out a level's board size, price in coins and number of spins from its authored numbers and
 * the caller's limits.
 */
#include "client/run/spare/level_definition.h"

#include <algorithm>
#include <cmath>

namespace client {

engine::SimpleVector2Int LevelDefinition::Size(std::optional<engine::SimpleVector2Int> maxSizeOfBoard) const {
  const engine::SimpleVector2Int size = AuthoredSize == engine::SimpleVector2Int{} ? DefaultSize : AuthoredSize;
  const engine::SimpleVector2Int limit = maxSizeOfBoard.value_or(size);
  // Each side is capped by itself: 5 by 4 under a limit of 3 by 6 becomes 3 by 4.
  return {std::min(size.x, limit.x), std::min(size.y, limit.y)};
}

std::int64_t LevelDefinition::GetRequiredCoins(float discountAmount) const {
  // At 25 coins and a discount of 0.25, floor(6.25) takes off 6, which leaves 19.
  return RequiredCoins - static_cast<std::int64_t>(std::floor(static_cast<float>(RequiredCoins) * discountAmount));
}

std::int32_t LevelDefinition::GetSpins(std::int32_t levelCap, std::int32_t extraSpins) const {
  return levelCap > 0 ? std::min(levelCap, Spins + extraSpins) : Spins + extraSpins;
}

}  // namespace client
