// The rewards of a live-operations message, converted to the game's own types.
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

// The grant for the message's gift.
Grant GrantOf(const platform::LiveOpsMessage& message);
// The grant that is served when the message has been used.
Grant UseOf(const platform::LiveOpsMessage& message);

// The source of the rewards: a message or one of its steps.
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
  // The part that the offer's screen has to give.
  std::optional<client::Voucher> Voucher;

  // Created from the button's resources and the shop's chests in their order. Unknown resources are reported and left
  // out. Throws if a currency or a chest occurs twice, if the shop doesn't have a chest, or if a rarity doesn't exist.
  static platform::Ref<KinoaRewardsModel> Create(std::span<const PurchasableChestModel> shopChests,
                                                 KinoaRewardSource source,
                                                 std::span<const platform::MessageResource> resources,
                                                 std::optional<std::int32_t> midRunShopCurrency = {});

  std::vector<ClientRewardData> GetRewards() const;
  // The part that can be given outside of a run.
  Goods ToGoods() const;
  // The part that a revive gives. Throws if the model has no spins.
  client::Voucher ToReviveVoucher() const;
};

engine::ReviveRewardData ToReviveRewardData(const Voucher& revive);

}  // namespace client
