// What a live-operations message gives, in the game's own terms.
#pragma once

#include <optional>
#include <span>
#include <string>
#include <vector>

#include "client/contracts/client_reward_data.h"
#include "client/state/store/orders.h"
#include "engine/model/enumerations/reward_types.h"
#include "platform/services/live_ops_message.h"

namespace engine {
struct ReviveRewardData;
}

namespace client {

class RelicChestAsset;
enum class AnalyticPlayerDataMovementSourceType : std::int32_t;
struct PurchasableChestModel;

// For its gift.
Grant GrantOf(const platform::LiveOpsMessage& message);
// Served once the message is done with.
Grant UseOf(const platform::LiveOpsMessage& message);

// A message, or one of its steps.
struct KinoaRewardSource {
  KinoaRewardSource(AnalyticPlayerDataMovementSourceType type, const platform::LiveOpsMessage& message,
                    std::optional<std::int32_t> step = {});

  client::Grant Grant;
  // For analytics: the kind of offer, and the name and id of its message.
  AnalyticPlayerDataMovementSourceType MovementSourceType;
  std::string SourceAdditionalInfo;
  std::string SourceAdditionalInfoGuid;
};

struct KinoaRewardsModel final : platform::Object {
  explicit KinoaRewardsModel(KinoaRewardSource source) : Source(std::move(source)) {}

  struct ChestReward {
    platform::Ref<const RelicChestAsset> Chest;
    std::int32_t Count = 0;
  };

  platform::OrderedMap<engine::MetaGameResourceType, std::int64_t> MetaGameResources;
  std::vector<ChestReward> Chests;
  std::optional<engine::RarityType> GuaranteedPickerRarity;
  std::optional<std::int32_t> BoosterDurationInMinutes;
  std::optional<std::int32_t> SpinsAmount;
  std::optional<std::int32_t> MidRunShopCurrency;
  KinoaRewardSource Source;
  // What the offer's screen has to give besides.
  std::optional<client::Voucher> Voucher;

  // From a button's resources and the shop's chests in their order. A resource that isn't known is reported and left
  // out. Throws for a currency or chest that comes twice, a chest that the shop lacks, and a rarity that is none.
  static platform::Ref<KinoaRewardsModel> Create(std::span<const PurchasableChestModel> shopChests,
                                                 KinoaRewardSource source,
                                                 std::span<const platform::MessageResource> resources,
                                                 std::optional<std::int32_t> midRunShopCurrency = {});

  std::vector<ClientRewardData> GetRewards() const;
  // What is given outside a run.
  Goods ToGoods() const;
  // The rest of a revive. Throws for a model without spins.
  client::Voucher ToReviveVoucher() const;
};

engine::ReviveRewardData ToReviveRewardData(const Voucher& revive);

}  // namespace client
