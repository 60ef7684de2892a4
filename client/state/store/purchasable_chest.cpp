/*
 * Pairs a chest with its price, which comes from the shop's wrapper unless the game config names
 * the chest as the free one.
 */
#include "client/state/store/purchasable_chest.h"

#include "client/infra/content/assets/config_assets.h"
#include "client/infra/content/assets/shop_assets.h"
#include "client/infra/content/resource_provider.h"
#include "engine/config/game_config.h"
#include "engine/config/shop/premium_shop.h"
#include "engine/config/shop/relic_shop.h"

namespace client {

platform::Guid PurchasableChestModel::ChestId() const { return ChestAsset->Id(); }

PurchasableChestModel PurchasableChestModel::Create(platform::Ref<const RelicChestAsset> chestAsset,
                                                    const engine::ChestShopWrapperConfig& wrapper,
                                                    const VarnholdResourceProvider& resourceProvider) {
  const auto& shop = *resourceProvider.GetGameConfig().Data().PremiumShopConfig->RelicShopConfig;
  // Must come before the check for prices, because the free chest may have none.
  if (chestAsset->Id() == shop.FreeRelicChestConfig.ChestId) return {std::move(chestAsset), 0};
  if (wrapper.Price.Prices.empty()) throw platform::Exception(chestAsset->NonLocalizedName() + " has no price");
  // There is at least one price here, because an empty list has thrown above. Any further prices
  // are ignored.
  return {std::move(chestAsset), wrapper.Price.Prices.front()};
}

}  // namespace client
