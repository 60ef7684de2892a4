// What the player has bought and opened, and which offers the player has seen.
#pragma once

#include <cstdint>
#include <optional>

#include "engine/foundations/past.h"
#include "platform/core/described.h"
#include "platform/core/guid.h"
#include "platform/core/ordered_map.h"

namespace engine {

struct PlayerPremiumShopXpData {
  std::int32_t Level = 0;
  std::int64_t Xp = 0;

  static void Describe(platform::Description<PlayerPremiumShopXpData>& type);
};

// The expiration time has no empty state here. That there is no offer is expressed by the optional
// around the whole record in PlayerPremiumShopData.
struct PlayerPremiumShopSpecialOfferData {
  platform::Guid SpecialOfferId;
  std::int32_t PurchasedAmount = 0;
  platform::DateTime ExpirationTimeUtc;

  static void Describe(platform::Description<PlayerPremiumShopSpecialOfferData>& type);
};

struct PiggyBankInstance {
  std::int32_t CurrentAmount = 0;

  static void Describe(platform::Description<PiggyBankInstance>& type);
};

struct PlayerPiggyBankData {
  // The type needs its engine:: prefix because the member has the same name and hides it inside
  // this struct. Empty means that there is no piggy bank.
  std::optional<engine::PiggyBankInstance> PiggyBankInstance;
  platform::DateTime ExpirationTimeUtc;

  static void Describe(platform::Description<PlayerPiggyBankData>& type);
};

struct PlayerPremiumShopData {
  platform::OrderedMap<platform::Guid, std::int64_t> ChestAmountByType;  // by chest id
  Past<platform::DateTime> LastFreeChestRefresh;
  Past<platform::DateTime> LastRewatchableAdChestClaimAsUtc;
  // Unlike the two times above, this one can be empty, so a claim that never happened can be told
  // from one with a date.
  std::optional<Past<platform::DateTime>> LastFreeGemsClaimUtc;
  bool IsPayingUser = false;
  bool DidRemoveAds = false;  // from old saves, when there was only one kind of advert
  bool DidRemoveInterstitialAds = false;
  bool DidRemoveRewardAds = false;
  std::int32_t AmountOfChestBoughtInSuccession = 0;
  PlayerPiggyBankData PiggyBank;
  std::optional<PlayerPremiumShopSpecialOfferData> CurrentSpecialOfferData;
  // Optional, so that having had no offer can be told from an offer at index 0.
  std::optional<std::int32_t> LastSpecialOfferIndex;
  platform::OrderedSet<platform::Guid> IndividualEquipments;
  platform::OrderedSet<platform::Guid> BoughtIndividualEquipments;
  Past<platform::DateTime> LastIndividualEquipmentsRefreshDate;
  bool DidForceIndividualEquipmentsRefresh = false;
  PlayerPremiumShopXpData XpData;

  // Empty if the type has no entry; callers that want a plain number must choose what that means.
  std::optional<std::int64_t> GetAmountOfChest(const platform::Guid& type) const;
  // The amount is added as given, so a negative one lowers the count.
  void IncreaseChestAmount(const platform::Guid& type, std::int64_t amountOpened);

  static void Describe(platform::Description<PlayerPremiumShopData>& type);
};

}  // namespace engine
