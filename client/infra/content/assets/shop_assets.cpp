/*
 * Supplies the texts of packs, chests and bundles, and describes how special offers are presented.
 * A bundle's client config has a part for the lobby, the popup and the shop. ValidateClientConfig
 * compares the popup and shop parts with the data that they want to show, and GetNeeds collects
 * the pictures of all three parts and the general logo.
 */
#include "client/infra/content/assets/shop_assets.h"

#include "client/infra/content/assets/asset_localization.h"
#include "engine/config/shop/bundles.h"
#include "engine/config/shop/relic_chest.h"
#include "platform/core/description.h"

namespace client {

std::string BoosterPackAsset::DescriptionText() const { return GetLocalizedString(AssetLocalization::DescriptionKey); }

std::string RelicChestAsset::DescriptionText() const { return GetLocalizedString(AssetLocalization::DescriptionKey); }

bool RelicChestAsset::IsHeroChest() const { return !Data().IsGenericChest; }

void RelicChestAsset::Describe(platform::Description<RelicChestAsset>& type) {
  type.Members<&RelicChestAsset::_fakeClientRarity>();
}

void SpecialOfferPlacementClientConfig::Describe(platform::Description<SpecialOfferPlacementClientConfig>& type) {
  using Config = SpecialOfferPlacementClientConfig;
  type.Member<&Config::ShowOldPrice>("_showOldPrice")
      .Member<&Config::ShowTimeLeft>("_showTimeLeft")
      .Member<&Config::ShowPurchaseLimitAmount>("_showPurchaseLimitAmount")
      .Member<&Config::SaleValue>("_saleValue")
      .Member<&Config::Image>("_image");
}

void SpecialOfferClientLobbyFloatingItemConfig::Describe(
    platform::Description<SpecialOfferClientLobbyFloatingItemConfig>& type) {
  using Config = SpecialOfferClientLobbyFloatingItemConfig;
  // This Describe hides the inherited one. The two flags left out keep their default of false, so
  // ValidateClientConfig needn't check the lobby item.
  type.Member<&Config::ShowTimeLeft>("_showTimeLeft")
      .Member<&Config::SaleValue>("_saleValue")
      .Member<&Config::Image>("_image");
}

void SpecialOfferClientConfig::Describe(platform::Description<SpecialOfferClientConfig>& type) {
  // The file's key is _oldPrice, but the value is the id of a product, which OldPrice() wraps.
  type.Member<&SpecialOfferClientConfig::OldPriceId>("_oldPrice")
      .Member<&SpecialOfferClientConfig::GeneralLogo>("_generalLogo")
      .Member<&SpecialOfferClientConfig::LobbyFloatingItemConfig>("_lobbyFloatingItemConfig")
      .Member<&SpecialOfferClientConfig::PopupConfig>("_popupConfig")
      .Member<&SpecialOfferClientConfig::ShopConfig>("_shopConfig");
}

std::string PremiumBundleAsset::PlayerFacingName() const {
  return GetLocalizedString(AssetLocalization::BundlePlayerFacingNameKey);
}

bool PremiumBundleAsset::IsSpecialOffer() const {
  return platform::Is<engine::PremiumShopSpecialOfferIAPBundleMetadata>(Data());
}

std::optional<std::string> PremiumBundleAsset::ValidateClientConfig() const {
  const SpecialOfferPlacementClientConfig& popup = _clientConfig.PopupConfig;
  const SpecialOfferPlacementClientConfig& shop = _clientConfig.ShopConfig;
  // One place that shows the old price is enough to require its id. Only the first problem found
  // is returned, so a missing limit is reported once this one is solved.
  if ((popup.ShowOldPrice || shop.ShowOldPrice) && _clientConfig.OldPriceId.empty()) {
    return "Unable to show old price with no old price set";
  }
  const auto offer = platform::As<const engine::PremiumShopSpecialOfferIAPBundleMetadata>(Data());
  // For a bundle that isn't a special offer the cast gives null, so it counts as having no limit.
  // The null check must come before PurchaseLimit is read.
  if ((popup.ShowPurchaseLimitAmount || shop.ShowPurchaseLimitAmount) && !(offer && offer->PurchaseLimit)) {
    return "Unable to show purchase limit with no purchase limit set";
  }
  return std::nullopt;
}

auto PremiumBundleAsset::GetNeeds() const -> Needs {
  Needs needs{{_clientConfig.GeneralLogo, _clientConfig.LobbyFloatingItemConfig.Image, _clientConfig.PopupConfig.Image,
               _clientConfig.ShopConfig.Image},
              {"PlayerFacingName"}};
  // Pictures are optional, and one that isn't configured is an empty string. Removing these keeps
  // them from being requested as pictures.
  std::erase(needs.Pictures, "");
  return needs;
}

void PremiumBundleAsset::Describe(platform::Description<PremiumBundleAsset>& type) {
  type.Members<&PremiumBundleAsset::_clientConfig, &PremiumBundleAsset::_clientPlacement>();
}

}  // namespace client
