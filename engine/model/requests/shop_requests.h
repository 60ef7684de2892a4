// What the player buys, opens and upgrades between runs.
#pragma once

#include <cstdint>
#include <string>

#include "engine/model/enumerations/reward_types.h"
#include "engine/model/player/relic_meta_instance_id.h"
#include "engine/model/requests/account_requests.h"
#include "platform/core/date_time.h"
#include "platform/core/enumeration.h"
#include "platform/core/guid.h"
#include "platform/core/ordered_map.h"

namespace engine {

// ---- Bundles

struct BaseBuyPremiumBundleRequest {
  platform::Guid Id;
};

struct BuyHardCurrencyPremiumBundleRequest : BaseBuyPremiumBundleRequest {};

enum class ReceiptType : std::int32_t { GoogleStore, AppStore };
constexpr auto ValuesOf(ReceiptType) { return platform::Enumeration<ReceiptType::GoogleStore, ReceiptType::AppStore>; }

// Contains the receipt exactly as the device's store gave it.
struct BuyIAPPremiumBundleRequest : BaseBuyPremiumBundleRequest {
  engine::ReceiptType ReceiptType{};
  std::string ReceiptData;
  std::string TransactionId;
};

struct BreakPiggyBankRequest : BaseRequest {};

struct BuySeasonPassRequest {};

struct RefillEnergyRequest {};

// ---- Packages, by their names in the store

struct PremiumStoreRequest {
  enum class PremiumStoreActionType : std::int32_t {
    BuyPackageWithRealMoney,
    BuyPackageWithHardCurrency,
    BuyPackageWithSoftCurrency
  };

  std::string productId;
};

struct PremiumStoreIAPRequest {
  ReceiptType receiptType{};
  std::string receiptData;
};

// ---- Chests and equipment

struct BuyChestRequest {
  platform::Guid ChestId;
  std::int32_t ExpectedPrice = 0;  // the price that the player saw
};

struct OpenChestRequest {
  platform::Guid ChestId;
};

struct BuyEquipmentRequest {
  platform::Guid EquipmentId;
};

struct ChangeEquipmentStateRequest {
  platform::Guid EquipmentId;
};

struct LevelUpEquipmentRequest {
  platform::Guid EquipmentId;
};

struct MergeEquipmentsRequest {
  platform::OrderedSet<RelicMetaInstanceId> MetaInstanceIds;
};

struct ResetEquipmentRequest {
  RelicMetaInstanceId MetaInstanceId;
};

struct RefreshIndividualEquipmentsInShopRequest {};

// ---- What the client has granted by itself, which the engine doesn't check

struct ClientTrustAddChestsRequest {
  platform::OrderedMap<platform::Guid, std::int32_t> Chests;  // how many of each
};

struct ClientTrustAddPlayerResourcesRequest {
  platform::OrderedMap<MetaGameResourceType, std::int64_t> ResourcesToAdd;
};

struct ClientTrustExtendBoosterRewardDuration {
  platform::TimeSpan BoosterDuration;
};

}  // namespace engine
