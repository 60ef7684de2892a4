#include "client/state/chests/chest_stock.h"

#include <algorithm>
#include <vector>

#include "client/integration/mirrors/player_data.h"
#include "client/state/shop/shop_context.h"
#include "engine/dto/premium_shop_dto.h"

namespace client {

std::int64_t ChestsInStock(const PlayerDataController& playerData, const platform::Guid& chestId) {
  const auto amount = playerData.PremiumShopDto().Value()->ChestAmountByType.Find(chestId);
  return amount ? *amount : 0;
}

std::int64_t ChestsDue(const PlayerDataController& playerData, const ShopContext& shop, const platform::Guid& chestId) {
  const std::int64_t owned = ChestsInStock(playerData, chestId);
  return chestId == shop.FreeChestGuid() ? std::min(owned, shop.GiftsWithoutAdvert()) : owned;
}

ChestStock ChestsInStock(const PlayerDataController& playerData, const ShopContext& shop) {
  const auto& premiumShop = playerData.PremiumShopDto().Value();
  if (!premiumShop) return {};
  struct Kind {
    platform::Guid Id;
    std::int32_t Price = 0;
    std::int64_t Amount = 0;
  };
  std::vector<Kind> kinds;
  std::int32_t dearest = 0;
  for (const auto& [id, offer] : shop.ChestIdToPurchasableChestModels()) {
    dearest = std::max(dearest, offer.Price);
    const std::int64_t amount = ChestsDue(playerData, shop, id);
    if (amount > 0) kinds.push_back({id, offer.Price, amount});
  }
  if (kinds.empty()) return {};

  std::ranges::sort(kinds, {}, &Kind::Price);
  const Kind& finest = kinds.back();
  ChestStock stock;
  for (const Kind& kind : kinds)
    stock.Chests.insert(stock.Chests.end(), static_cast<std::size_t>(kind.Amount), kind.Id);
  stock.Amount = std::ssize(stock.Chests);
  stock.AmountAtOnce = kinds.size() == 1 ? stock.Amount : stock.Amount - finest.Amount;
  if (finest.Price == dearest) stock.Treasure = finest.Id;
  return stock;
}

}  // namespace client
