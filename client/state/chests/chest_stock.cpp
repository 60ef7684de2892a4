/*
 * Looks up a chest's amount in the player's mirrored shop data, where a kind without an entry
 * counts as 0.
 */
#include "client/state/chests/chest_stock.h"

#include "client/integration/mirrors/player_data.h"
#include "engine/dto/premium_shop_dto.h"

namespace client {

std::int64_t ChestsInStock(const PlayerDataController& playerData, const platform::Guid& chestId) {
  const auto amount = playerData.PremiumShopDto().Value()->ChestAmountByType.Find(chestId);
  return amount ? *amount : 0;
}

}  // namespace client
