// The client's view of everything that the player can get between runs for money, gems or adverts.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/contracts/rewards.h"
#include "platform/core/date_time.h"
#include "platform/core/guid.h"
#include "platform/core/ordered_map.h"

namespace engine {

class GameMetadataController;
class IPremiumShopBundle;
class RelicShopConfig;
struct PlayerPiggyBankData;
struct PlayerPremiumShopData;
struct RelicPlayerData;

struct PremiumShopBundleDTO {
  platform::Guid Id;
  std::int32_t Price = 0;            // in gems; 0 for a bundle of the device's store
  std::optional<std::string> IapId;  // what that store calls it
  ConcreteRewards Rewards;           // of a bundle that is left to chance, one example

  static PremiumShopBundleDTO Create(const IPremiumShopBundle& bundle, const IGameContext& context);
};

struct PiggyBankDto {
  std::int32_t CurrentAmount = 0;
  std::int32_t SavingLimit = 0;
  platform::DateTime ExpirationTimeUtc;

  // Empty while the player has no piggy bank.
  static std::optional<PiggyBankDto> Create(const PlayerPiggyBankData& source, const GameMetadataController& content);
};

struct PremiumShopXpDTO {
  std::int32_t Level = 0;
  std::int64_t Xp = 0;
};

// A relic that is sold singly.
struct IndividualEquipmentDTO {
  platform::Guid Id;
  std::int32_t hardCurrencyPrice = 0;
  std::int32_t ReplicasReward = 0;

  // Empty for a relic that content no longer has.
  static std::optional<IndividualEquipmentDTO> Create(const platform::Guid& individualEquipmentId,
                                                      const GameMetadataController& content,
                                                      const RelicPlayerData& data);
};

struct PremiumShopSpecialOfferDTO {
  std::optional<platform::Guid> SpecialOfferId;
  std::int32_t AmountPurchased = 0;
  std::optional<std::int32_t> PurchaseLimit;
  platform::DateTime ExpirationTimeUTC;
};

struct PremiumShopDTO {
  platform::OrderedMap<platform::Guid, std::int64_t> ChestAmountByType;  // by chest id
  std::int64_t FreeChestsAmount = 0;
  platform::DateTime LastFreeChestRefresh;
  platform::DateTime LastRewatchableAdChestClaimAsUtc;
  std::optional<platform::DateTime> LastFreeGemClaimUtc;
  bool IsPayingUser = false;
  bool DidRemoveRewardAds = false;
  bool DidRemoveInterstitialAds = false;
  std::vector<PremiumShopBundleDTO> BundleDtos;
  std::optional<PiggyBankDto> PiggyBank;
  platform::Ref<const RelicShopConfig> Metadata;  // content's own
  std::vector<IndividualEquipmentDTO> IndividualEquipments;
  platform::OrderedSet<platform::Guid> BoughtIndividualEquipments;
  platform::DateTime LastIndividualEquipmentsRefreshDate;
  bool DidForceIndividualEquipmentsRefresh = false;
  PremiumShopXpDTO XpDto;

  static PremiumShopDTO Create(const PlayerPremiumShopData& data, const GameMetadataController& content,
                               const IGameContext& context);
};

}  // namespace engine
