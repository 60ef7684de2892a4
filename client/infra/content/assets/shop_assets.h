// Things that can be bought: packs of boosters during a run, chests and bundles between runs.
#pragma once

#include <cstdint>
#include <optional>

#include "client/infra/content/assets/engine_data_asset.h"
#include "engine/model/enumerations/entity_types.h"
#include "engine/model/primitives/product_id.h"

namespace engine {
class BoosterPackMetadata;
class IPremiumShopBundle;
class RelicChestMetadata;
}  // namespace engine

namespace client {

class BoosterPackAsset final : public BaseEngineDataAssetWithId<engine::BoosterPackMetadata> {
 public:
  std::string Icon() const { return PictureIn("packs"); }
  std::string Title() const { return Name(); }
  std::string DescriptionText() const;

  Needs GetNeeds() const override { return {{Icon()}, {"Name", "Description"}}; }

 private:
  std::string GetEntityTypeName() const override { return "BoosterPack"; }
};

class RelicChestAsset final : public BaseEngineDataAssetWithId<engine::RelicChestMetadata> {
 public:
  std::string Icon() const { return PictureIn("chests"); }
  std::string DescriptionText() const;
  // Only for showing, because the engine's chests have no rarity.
  engine::RarityType FakeClientRarity() const { return _fakeClientRarity; }
  bool IsHeroChest() const;

  Needs GetNeeds() const override { return {{Icon()}, {"Name", "Description"}}; }
  static void Describe(platform::Description<RelicChestAsset>& type);

 private:
  std::string GetEntityTypeName() const override { return "RelicChest"; }

  engine::RarityType _fakeClientRarity = engine::RarityType::Common;
};

// How one of the places that show a special offer presents it.
struct SpecialOfferPlacementClientConfig {
  bool ShowOldPrice = false;
  bool ShowTimeLeft = false;
  bool ShowPurchaseLimitAmount = false;
  std::string SaleValue;
  std::string Image;

  static void Describe(platform::Description<SpecialOfferPlacementClientConfig>& type);
};

// Files can't set an old price or a limit here, because there is no room to show them.
struct SpecialOfferClientLobbyFloatingItemConfig : SpecialOfferPlacementClientConfig {
  static void Describe(platform::Description<SpecialOfferClientLobbyFloatingItemConfig>& type);
};

struct SpecialOfferClientConfig {
  std::string OldPriceId;
  std::string GeneralLogo;
  SpecialOfferClientLobbyFloatingItemConfig LobbyFloatingItemConfig;
  SpecialOfferPlacementClientConfig PopupConfig;
  SpecialOfferPlacementClientConfig ShopConfig;

  // The product whose price is shown as the old one.
  engine::ProductId OldPrice() const { return engine::ProductId(OldPriceId); }

  static void Describe(platform::Description<SpecialOfferClientConfig>& type);
};

enum class PremiumBundleAssetClientPlacement : std::int32_t { Manual, GemShop };
constexpr auto ValuesOf(PremiumBundleAssetClientPlacement) {
  using enum PremiumBundleAssetClientPlacement;
  return platform::Enumeration<Manual, GemShop>;
}

class PremiumBundleAsset final : public BaseEngineDataAssetWithId<engine::IPremiumShopBundle> {
 public:
  std::string PlayerFacingName() const;
  bool IsSpecialOffer() const;
  const SpecialOfferClientConfig& ClientConfig() const { return _clientConfig; }
  PremiumBundleAssetClientPlacement ClientPlacement() const { return _clientPlacement; }

  // Returns an error if the offer is configured to show something that it doesn't have.
  std::optional<std::string> ValidateClientConfig() const;

  Needs GetNeeds() const override;
  static void Describe(platform::Description<PremiumBundleAsset>& type);

 private:
  std::string GetEntityTypeName() const override { return "PremiumBundle"; }

  SpecialOfferClientConfig _clientConfig;
  PremiumBundleAssetClientPlacement _clientPlacement = PremiumBundleAssetClientPlacement::Manual;
};

}  // namespace client
