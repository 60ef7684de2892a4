#include "client/state/store/catalogue.h"

#include "client/infra/content/assets/config_assets.h"
#include "client/infra/content/assets/shop_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/state/store/products.h"
#include "engine/config/game_config.h"
#include "engine/config/run/loot_goblin_config.h"
#include "engine/config/shop/bundles.h"
#include "engine/dto/player_dto.h"
#include "engine/model/enumerations/reward_types.h"

namespace client {

namespace {

bool Gives(const PremiumBundleAsset& bundle, engine::RewardType type) {
  return std::ranges::count(bundle.Data().RewardsContainer->GetAllRewardTypes(), type) > 0;
}

}  // namespace

bool RemovesAdverts(const PremiumBundleAsset& bundle) {
  return Gives(bundle, engine::RewardType::RemoveRewardAds) || Gives(bundle, engine::RewardType::RemoveInterstitialAds);
}

std::vector<platform::ProductDefinition> ListProducts(const VarnholdResourceProvider& resourceProvider) {
  using enum platform::ProductType;
  std::vector<platform::ProductDefinition> products;
  const auto add = [&products](const std::string& id, platform::ProductType type) {
    const bool isListed = std::ranges::count(products, id, &platform::ProductDefinition::Id) > 0;
    if (!id.empty() && !isListed) products.push_back({id, type});
  };

  for (const char* const id : {ProductID_StarterPackage, ProductID_SeasonPassPremium, ProductID_BreakPiggyBank})
    add(id, Consumable);
  for (const std::string& id : resourceProvider.GetPromotionsConfig().PromotionsBundles) add(id, NonConsumable);
  for (const auto& bundle : resourceProvider.GetAllPremiumBundles()) {
    if (RemovesAdverts(*bundle)) add(StoreIdOf(*bundle), NonConsumable);
  }
  for (const auto& bundle : resourceProvider.GetAllPremiumBundles()) {
    if (StoreIdOf(*bundle).empty()) continue;
    add(StoreIdOf(*bundle), Consumable);
    add(bundle->ClientConfig().OldPriceId, Consumable);
  }
  return products;
}

std::string StoreIdOf(const PremiumBundleAsset& bundle) {
  const auto sold = platform::As<const engine::PremiumShopIAPBundleMetadata>(bundle.Data());
  return sold ? sold->StoreId.Id : std::string();
}

platform::Ptr<const PremiumBundleAsset> FindBundleOfProduct(const VarnholdResourceProvider& resourceProvider,
                                                            const std::string& productId) {
  for (const auto& bundle : resourceProvider.GetAllPremiumBundles()) {
    if (!productId.empty() && StoreIdOf(*bundle) == productId) return bundle;
  }
  return nullptr;
}

bool IsRemovalOfAdvertsMissing(const PremiumBundleAsset& bundle, const engine::PremiumShopDTO& save) {
  return (!save.DidRemoveRewardAds && Gives(bundle, engine::RewardType::RemoveRewardAds)) ||
         (!save.DidRemoveInterstitialAds && Gives(bundle, engine::RewardType::RemoveInterstitialAds));
}

bool IsInContent(const VarnholdResourceProvider& resourceProvider, const std::string& productId) {
  constexpr std::string_view Others[] = {ProductID_RemoveAds, ProductID_RemoveAds2, ProductID_SeasonPassPremium,
                                         ProductID_BreakPiggyBank};
  return std::ranges::count(Others, productId) > 0 || FindBundleOfProduct(resourceProvider, productId) ||
         IsPromotion(resourceProvider, productId);
}

bool IsKnownOnlyByOrder(const VarnholdResourceProvider& resourceProvider, const std::string& productId) {
  return productId == ProductID_BreakPiggyBank || !IsInContent(resourceProvider, productId);
}

bool IsSoldWithChase(const VarnholdResourceProvider& resourceProvider, const std::string& productId) {
  const auto bundle = FindBundleOfProduct(resourceProvider, productId);
  return bundle && bundle->Id() == resourceProvider.GetGameConfig().Data().LootGoblinConfig->ExtendStageBundleId;
}

bool IsPromotion(const VarnholdResourceProvider& resourceProvider, const std::string& productId) {
  return std::ranges::count(resourceProvider.GetPromotionsConfig().PromotionsBundles, productId) > 0;
}

}  // namespace client
