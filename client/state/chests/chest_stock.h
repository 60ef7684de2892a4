#pragma once

#include "client/integration/mirrors/player_data.h"
#include "client/state/shop/shop_context.h"
#include "engine/dto/premium_shop_dto.h"

namespace client {

// How many of that chest the player has, unopened.
inline std::int64_t ChestsInStock(const PlayerDataController& playerData, const platform::Guid& chestId) {
  const auto amount = playerData.PremiumShopDto().Value()->ChestAmountByType.Find(chestId);
  return amount ? *amount : 0;
}

struct ChestStock {
  std::int64_t Amount = 0;
  std::optional<platform::Guid> First;
};

// All that can be opened one after another. The free ones can't, since each after the first may cost an advert.
inline ChestStock ChestsInStock(const PlayerDataController& playerData, const ShopContext& shop) {
  ChestStock stock;
  const auto& premiumShop = playerData.PremiumShopDto().Value();
  if (!premiumShop) return stock;
  for (const auto& [id, amount] : premiumShop->ChestAmountByType) {
    if (amount == 0 || id == shop.FreeChestGuid()) continue;
    stock.Amount += amount;
    if (!stock.First) stock.First = id;
  }
  return stock;
}

}  // namespace client
