// The chests that the player has, unopened.
#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "platform/core/guid.h"

namespace client {

class PlayerDataController;
class ShopContext;

std::int64_t ChestsInStock(const PlayerDataController& playerData, const platform::Guid& chestId);

// Without those that cost an advert.
std::int64_t ChestsDue(const PlayerDataController& playerData, const ShopContext& shop, const platform::Guid& chestId);

struct ChestStock {
  std::vector<platform::Guid> Chests;  // the finest last
  std::int64_t Amount = 0;
  std::int64_t AmountAtOnce = 0;           // without the finest kind of several, which has a moment of its own
  std::optional<platform::Guid> Treasure;  // the finest, if it is of the dearest kind there is, such as a boss leaves
};

// All that can be opened one after another, for nothing, wherever the player is. That is no place for a hero's gift,
// which the shop doesn't sell: it comes with the hero.
ChestStock ChestsInStock(const PlayerDataController& playerData, const ShopContext& shop);

}  // namespace client
