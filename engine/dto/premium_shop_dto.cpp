/*
 * Combines what the player has stored about the shop with the offers and prices from content into
 * one PremiumShopDTO. PremiumShopDTO::Create drives the work: it converts every bundle in content,
 * then the single relics on offer to this player, then the piggy bank, and copies the remaining
 * fields. The smaller Create functions return nothing where there is nothing to show, and the
 * caller either skips that entry or passes the absence on.
 */
#include "engine/dto/premium_shop_dto.h"

#include "engine/config/entities/relic_metadata.h"
#include "engine/config/game_config.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/shop/bundles.h"
#include "engine/config/shop/premium_shop.h"
#include "engine/config/shop/relic_shop.h"
#include "engine/contracts/context.h"
#include "engine/model/player/player.h"

namespace engine {

PremiumShopBundleDTO PremiumShopBundleDTO::Create(const IPremiumShopBundle& bundle, const IGameContext& context) {
  PremiumShopBundleDTO dto;
  dto.Id = bundle.Id;
  // Price and IapId each depend on the bundle's concrete type. A bundle of neither type would
  // leave here with price 0 and no IapId.
  if (const auto forGems = platform::As<const PremiumShopHardCurrencyBundleMetadata>(bundle)) {
    dto.Price = forGems->Price;
  }
  if (const auto forMoney = platform::As<const PremiumShopIAPBundleMetadata>(bundle)) dto.IapId = forMoney->StoreId.Id;
  // Rewards are created anew for each answer, so a random bundle may show different contents in
  // two answers.
  dto.Rewards = bundle.RewardsContainer->CreateConcreteRewards(context);
  return dto;
}

std::optional<PiggyBankDto> PiggyBankDto::Create(const PlayerPiggyBankData& source,
                                                 const GameMetadataController& content) {
  // The instance alone decides whether there is a piggy bank. An expiration time that is still
  // stored without one is not shown.
  if (!source.PiggyBankInstance) return std::nullopt;
  // The amount belongs to the player but the limit comes from content, so a change of SavingLimit
  // in content shows up in the next answer.
  return PiggyBankDto{source.PiggyBankInstance->CurrentAmount, content.GameConfig().PiggyBankConfig->SavingLimit,
                      source.ExpirationTimeUtc};
}

std::optional<IndividualEquipmentDTO> IndividualEquipmentDTO::Create(const platform::Guid& individualEquipmentId,
                                                                     const GameMetadataController& content,
                                                                     const RelicPlayerData& data) {
  const auto relic = content.GetRelicById(individualEquipmentId);
  // The id comes from the player's data, which can still name a relic that content no longer has.
  if (!relic) return std::nullopt;
  const auto& pricing = content.GameConfig().PremiumShopConfig->RelicShopConfig->DirectPurchaseConfig;
  const RelicsUpgradeConfig& upgrades = *content.GameConfig().RelicsUpgradeConfig;
  // Null if the player has no data for this relic. Both pricing calls receive the pointer
  // unchecked, so they must handle null, and they must get the same one for price and replicas to
  // match.
  const PlayerRelicData* const owned = data.Relics.Find(individualEquipmentId);
  return IndividualEquipmentDTO{individualEquipmentId, pricing.GetPrice(owned, *relic, upgrades),
                                pricing.GetReplicasAmount(owned, *relic, upgrades)};
}

PremiumShopDTO PremiumShopDTO::Create(const PlayerPremiumShopData& data, const GameMetadataController& content,
                                      const IGameContext& context) {
  const auto& relicShop = content.GameConfig().PremiumShopConfig->RelicShopConfig;
  std::vector<PremiumShopBundleDTO> bundles;
  for (const auto& [id, bundle] : content.ShopBundles()) {
    bundles.push_back(PremiumShopBundleDTO::Create(*bundle, context));
  }
  std::vector<IndividualEquipmentDTO> offers;
  for (const platform::Guid& id : data.IndividualEquipments) {
    // Offers without a relic in content are dropped, so the list can be shorter than the stored
    // one: three ids with one missing give two offers. Match offers by Id, not by position.
    if (const auto offer = IndividualEquipmentDTO::Create(id, content, context.Player()->RelicData)) {
      offers.push_back(*offer);
    }
  }
  // FreeChestsAmount falls back to 0 if the player has no entry for the free chest.
  // BoughtIndividualEquipments is copied unfiltered, so it may name relics that have no offer in
  // this answer. Metadata refers to the shop's configuration in content.
  return {
      .ChestAmountByType = data.ChestAmountByType,
      .FreeChestsAmount = data.GetAmountOfChest(relicShop->FreeRelicChestConfig.ChestId).value_or(0),
      .LastFreeChestRefresh = data.LastFreeChestRefresh,
      .LastRewatchableAdChestClaimAsUtc = data.LastRewatchableAdChestClaimAsUtc,
      .LastFreeGemClaimUtc = data.LastFreeGemsClaimUtc,
      .IsPayingUser = data.IsPayingUser,
      .DidRemoveRewardAds = data.DidRemoveRewardAds,
      .DidRemoveInterstitialAds = data.DidRemoveInterstitialAds,
      .BundleDtos = std::move(bundles),
      .PiggyBank = PiggyBankDto::Create(data.PiggyBank, content),
      .Metadata = relicShop,
      .IndividualEquipments = std::move(offers),
      .BoughtIndividualEquipments = data.BoughtIndividualEquipments,
      .LastIndividualEquipmentsRefreshDate = data.LastIndividualEquipmentsRefreshDate.Date(),
      .DidForceIndividualEquipmentsRefresh = data.DidForceIndividualEquipmentsRefresh,
      .XpDto = {data.XpData.Level, data.XpData.Xp},
  };
}

}  // namespace engine
