// Everything that the player can get between runs for money, gems or adverts, as the client sees it.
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
  std::int32_t Price = 0;            // in gems; 0 if the bundle costs real money
  std::optional<std::string> IapId;  // the name in the device's store
  ConcreteRewards Rewards;           // an example, if the bundle's contents are random

  static PremiumShopBundleDTO Create(const IPremiumShopBundle& bundle, const IGameContext& context);
};

struct PiggyBankDto {
  std::int32_t CurrentAmount = 0;
  std::int32_t SavingLimit = 0;
  platform::DateTime ExpirationTimeUtc;

  // Returns nothing if the player has no piggy bank.
  static std::optional<PiggyBankDto> Create(const PlayerPiggyBankData& source, const GameMetadataController& content);
};

struct PremiumShopXpDTO {
  std::int32_t Level = 0;
  std::int64_t Xp = 0;
};

// A single relic for sale.
struct IndividualEquipmentDTO {
  platform::Guid Id;
  std::int32_t hardCurrencyPrice = 0;
  std::int32_t ReplicasReward = 0;

  // Returns nothing if the relic is missing in content.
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
  platform::Ref<const RelicShopConfig> Metadata;  // belongs to content
  std::vector<IndividualEquipmentDTO> IndividualEquipments;
  platform::OrderedSet<platform::Guid> BoughtIndividualEquipments;
  platform::DateTime LastIndividualEquipmentsRefreshDate;
  bool DidForceIndividualEquipmentsRefresh = false;
  PremiumShopXpDTO XpDto;

  static PremiumShopDTO Create(const PlayerPremiumShopData& data, const GameMetadataController& content,
                               const IGameContext& context);
};

}  // namespace engine
