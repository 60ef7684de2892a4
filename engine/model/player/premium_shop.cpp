/*
 * Counts chests by type and lists the members of the shop records. IncreaseChestAmount writes to
 * the map that GetAmountOfChest reads. The records are nested: PlayerPremiumShopData holds the
 * piggy bank, the special offer and the XP, and each of them has its own Describe, so a new member
 * must be added to the list of the type that holds it.
 */
#include "engine/model/player/premium_shop.h"

#include "platform/core/description.h"

namespace engine {

std::optional<std::int64_t> PlayerPremiumShopData::GetAmountOfChest(const platform::Guid& type) const {
  // A chest type without an entry gives an empty result, which differs from a stored 0. The index
  // operator would not do here, since it adds a missing type to the map and this method is const.
  const std::int64_t* const amount = ChestAmountByType.Find(type);
  return amount ? std::optional(*amount) : std::nullopt;
}

void PlayerPremiumShopData::IncreaseChestAmount(const platform::Guid& type, std::int64_t amountOpened) {
  // A type that is not in the map yet starts at 0: adding 3 and then 2 gives 3 and then 5. Adding
  // 0 also creates the entry, after which GetAmountOfChest returns 0 and no longer an empty
  // result.
  ChestAmountByType[type] += amountOpened;
}

void PlayerPremiumShopXpData::Describe(platform::Description<PlayerPremiumShopXpData>& type) {
  type.Named("Varnhold.Core.Data.Game.Meta.Data.PlayerPremiumShopXpData", "Varnhold.Core.Data")
      .Member<&PlayerPremiumShopXpData::Level>("Level")
      .Member<&PlayerPremiumShopXpData::Xp>("Xp");
}

void PlayerPremiumShopSpecialOfferData::Describe(platform::Description<PlayerPremiumShopSpecialOfferData>& type) {
  type.Named("Varnhold.Core.Data.Game.Meta.Data.PlayerPremiumShopSpecialOfferData", "Varnhold.Core.Data")
      .Member<&PlayerPremiumShopSpecialOfferData::SpecialOfferId>("SpecialOfferId")
      .Member<&PlayerPremiumShopSpecialOfferData::PurchasedAmount>("PurchasedAmount")
      .Member<&PlayerPremiumShopSpecialOfferData::ExpirationTimeUtc>("ExpirationTimeUtc");
}

void PiggyBankInstance::Describe(platform::Description<PiggyBankInstance>& type) {
  type.Named("Varnhold.Core.Data.Game.Meta.Data.PiggyBankInstance", "Varnhold.Core.Data")
      .Member<&PiggyBankInstance::CurrentAmount>("CurrentAmount");
}

void PlayerPiggyBankData::Describe(platform::Description<PlayerPiggyBankData>& type) {
  // The instance is optional but the expiration time is not, so the time alone does not show
  // whether there is a piggy bank.
  type.Named("Varnhold.Core.Data.Game.Meta.Data.PlayerPiggyBankData", "Varnhold.Core.Data")
      .Member<&PlayerPiggyBankData::PiggyBankInstance>("PiggyBankInstance")
      .Member<&PlayerPiggyBankData::ExpirationTimeUtc>("ExpirationTimeUtc");
}

void PlayerPremiumShopData::Describe(platform::Description<PlayerPremiumShopData>& type) {
  // DidRemoveAds stays in the list beside the two separate flags so that its value is still read
  // from old saves.
  type.Named("Varnhold.Core.Data.Game.Meta.Data.PlayerPremiumShopData", "Varnhold.Core.Data")
      .Member<&PlayerPremiumShopData::ChestAmountByType>("ChestAmountByType")
      .Member<&PlayerPremiumShopData::LastFreeChestRefresh>("LastFreeChestRefresh")
      .Member<&PlayerPremiumShopData::LastRewatchableAdChestClaimAsUtc>("LastRewatchableAdChestClaimAsUtc")
      .Member<&PlayerPremiumShopData::LastFreeGemsClaimUtc>("LastFreeGemsClaimUtc")
      .Member<&PlayerPremiumShopData::IsPayingUser>("IsPayingUser")
      .Member<&PlayerPremiumShopData::DidRemoveAds>("DidRemoveAds")
      .Member<&PlayerPremiumShopData::DidRemoveInterstitialAds>("DidRemoveInterstitialAds")
      .Member<&PlayerPremiumShopData::DidRemoveRewardAds>("DidRemoveRewardAds")
      .Member<&PlayerPremiumShopData::AmountOfChestBoughtInSuccession>("AmountOfChestBoughtInSuccession")
      .Member<&PlayerPremiumShopData::PiggyBank>("PiggyBank")
      .Member<&PlayerPremiumShopData::CurrentSpecialOfferData>("CurrentSpecialOfferData")
      .Member<&PlayerPremiumShopData::LastSpecialOfferIndex>("LastSpecialOfferIndex")
      .Member<&PlayerPremiumShopData::IndividualEquipments>("IndividualEquipments")
      .Member<&PlayerPremiumShopData::BoughtIndividualEquipments>("BoughtIndividualEquipments")
      .Member<&PlayerPremiumShopData::LastIndividualEquipmentsRefreshDate>("LastIndividualEquipmentsRefreshDate")
      .Member<&PlayerPremiumShopData::DidForceIndividualEquipmentsRefresh>("DidForceIndividualEquipmentsRefresh")
      .Member<&PlayerPremiumShopData::XpData>("XpData");
}

}  // namespace engine
