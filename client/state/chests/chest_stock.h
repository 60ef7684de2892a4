#pragma once

#include <algorithm>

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
  std::int64_t AmountAtOnce = 0;           // without the finest kind of several, which has a moment of its own
  std::optional<platform::Guid> First;     // the finest comes last
  std::optional<platform::Guid> Treasure;  // the dearest kind there is, such as a boss leaves
};

// All that can be opened one after another, for nothing. That is no place for a hero's gift, which the shop doesn't
// sell: it comes with the hero.
inline ChestStock ChestsInStock(const PlayerDataController& playerData, const ShopContext& shop) {
  ChestStock stock;
  std::int32_t lowestPrice = 0, highestPrice = 0;
  std::int64_t amountOfFinest = 0;
  const auto& premiumShop = playerData.PremiumShopDto().Value();
  if (!premiumShop) return stock;
  std::int32_t dearest = 0;
  for (const auto& [id, offer] : shop.ChestIdToPurchasableChestModels()) dearest = std::max(dearest, offer.Price);
  for (const auto& [id, owned] : premiumShop->ChestAmountByType) {
    const auto* const offer = shop.ChestIdToPurchasableChestModels().Find(id);
    const std::int64_t amount = id == shop.FreeChestGuid() ? std::min(owned, shop.GiftsWithoutAdvert()) : owned;
    if (amount == 0 || !offer) continue;
    stock.Amount += amount;
    if (offer->Price == dearest) stock.Treasure = id;
    if (offer->Price >= highestPrice) highestPrice = offer->Price, amountOfFinest = amount;
    if (stock.First && offer->Price >= lowestPrice) continue;
    stock.First = id;
    lowestPrice = offer->Price;
  }
  const bool areAlike = stock.Amount == amountOfFinest;
  stock.AmountAtOnce = areAlike ? stock.Amount : stock.Amount - amountOfFinest;
  return stock;
}

}  // namespace client
