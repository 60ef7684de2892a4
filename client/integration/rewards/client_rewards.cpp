#include "client/integration/rewards/client_rewards.h"

#include <algorithm>

#include "client/contracts/meta_engine_bridge.h"
#include "client/infra/content/assets/shop_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/player_data.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "engine/logic/nodes/actions/payments.h"
#include "engine/model/rewards/reward_dto.h"
#include "platform/core/log.h"

namespace client {

using engine::MetaGameResourceType;
using engine::RewardType;

namespace {

template <class T>
platform::Ptr<const T> ExtendedDataOf(const engine::IConcreteRewardData& reward) {
  const auto* const extended = dynamic_cast<const engine::ExtendedRewardDTO<T>*>(&reward);
  return extended ? &extended->ExtendedData : nullptr;
}

template <class T>
platform::Task<T> ValueOfProvider(IMetaEngineBridge& metaEngineBridge, const engine::IValueProvider<T>& provider) {
  const auto response = co_await metaEngineBridge.GetValueProviderValue<T>({&provider});
  if (!response.Body) throw platform::Exception("The engine could not compute a reward's value");
  co_return response.Body->Value;
}

void AddToSum(ClientRewards& sums, ClientRewardData reward) {
  const auto sum = std::ranges::find_if(sums, [&](const ClientRewardData& other) {
    return other.ClientRewardType == reward.ClientRewardType && other.ChestId == reward.ChestId;
  });
  if (sum == sums.end()) return sums.push_back(std::move(reward));
  if (__builtin_add_overflow(sum->Amount, reward.Amount, &sum->Amount))
    throw platform::Exception("A sum of rewards is too large");
}

platform::Ptr<VisualResource<std::int64_t>> CounterOfReward(ClientRewardType type, PlayerDataController& playerData,
                                                            platform::Ptr<GameDataController> gameData) {
  if (type == ClientRewardType::HardCurrency) return playerData.HardCurrency();
  if (type == ClientRewardType::SoftCurrency) return playerData.SoftCurrency();
  if (type == ClientRewardType::MidRunShopCurrency && gameData) return gameData->MidRunShopCurrency();
  return nullptr;
}

// When the reward arrives, the counter rises by its amount and not to a fixed value, because other rewards may be
// flying to it, too. Other payments in the meantime are shown when the last reward has arrived.
struct FlyingReward final : platform::Disposable {
  FlyingReward(platform::Weak<VisualResource<std::int64_t>> counter, std::int64_t amount, platform::Hold block)
      : Counter(std::move(counter)), Amount(amount), Block(std::move(block)) {}

  void Dispose() override {
    if (!Counter) return Block.Dispose();
    const std::int64_t shown = std::min(Counter->Visual().Value() + Amount, Counter->Data().Value());
    Counter->SyncVisualToData();
    Block.Dispose();
    if (Counter->BlockVisualUpdate().IsUsed()) Counter->SetOnlyVisual(shown);
  }

  platform::Weak<VisualResource<std::int64_t>> Counter;
  std::int64_t Amount;
  platform::Hold Block;
};

}  // namespace

ClientRewardType ToClientRewardType(RewardType rewardType) {
  switch (rewardType) {
    case RewardType::HardCurrency:
      return ClientRewardType::HardCurrency;
    case RewardType::EntityPick:
      return ClientRewardType::EntityPick;
    case RewardType::SoftCurrency:
      return ClientRewardType::SoftCurrency;
    case RewardType::RelicChest:
      return ClientRewardType::EquipmentChest;
    case RewardType::Relic:
      return ClientRewardType::Equipment;
    case RewardType::SeasonPassCurrency:
      return ClientRewardType::SeasonPassCurrency;
    case RewardType::InGameResourceGainBooster:
      return ClientRewardType::InGameResourceGainBooster;
    case RewardType::PiggyBankCurrency:
      return ClientRewardType::PiggyBankCurrency;
    case RewardType::RemoveInterstitialAds:
      return ClientRewardType::RemoveInterstitialAds;
    case RewardType::RemoveRewardAds:
      return ClientRewardType::RemoveRewardAds;
  }
  throw platform::Exception("There is no reward type " + platform::ToString(rewardType));
}

ClientRewardType ToClientRewardType(MetaGameResourceType resourceType) {
  return resourceType == MetaGameResourceType::HardCurrency ? ClientRewardType::HardCurrency
                                                            : ClientRewardType::SoftCurrency;
}

std::optional<MetaGameResourceType> ToMetaGameResourceType(ClientRewardType rewardType) {
  if (rewardType == ClientRewardType::HardCurrency) return MetaGameResourceType::HardCurrency;
  if (rewardType == ClientRewardType::SoftCurrency) return MetaGameResourceType::SoftCurrency;
  return std::nullopt;
}

void Double(ClientRewards& rewards) {
  for (ClientRewardData& reward : rewards) {
    if (IsDuplicable(reward.ClientRewardType)) reward.Amount *= 2;
  }
}

ClientRewardData ToClientReward(platform::Ref<const engine::IConcreteRewardData> reward,
                                const VarnholdResourceProvider& resourceProvider) {
  ClientRewardData data{
      .ClientRewardType = ToClientRewardType(reward->Type()), .Amount = reward->Amount(), .ConcreteRewardData = reward};
  if (reward->Type() == RewardType::Relic)
    data.TypeId = ExtendedDataOf<engine::RelicInstanceRewardData>(*reward)->TypeId;
  if (reward->Type() == RewardType::RelicChest) {
    data.ChestId = *ExtendedDataOf<platform::Guid>(*reward);
    data.Rarity = resourceProvider.GetRelicChestAsset(*data.ChestId)->FakeClientRarity();
  }
  if (const auto duration = ExtendedDataOf<platform::TimeSpan>(*reward)) data.Duration = *duration;
  return data;
}

ClientRewards ToClientRewards(const engine::ConcreteRewards& rewards,
                              const VarnholdResourceProvider& resourceProvider) {
  ClientRewards converted;
  for (const auto& reward : rewards) converted.push_back(ToClientReward(reward, resourceProvider));
  return converted;
}

platform::Task<ClientRewards> GetClientRewardsFromGameLogicAction(IMetaEngineBridge& metaEngineBridge,
                                                                  const engine::IGameLogicAction& action,
                                                                  const VarnholdResourceProvider& resourceProvider) {
  ClientRewards rewards;
  if (const auto* const container = dynamic_cast<const engine::BaseActionContainer*>(&action)) {
    for (const auto& subAction : container->SubActions) {
      const ClientRewards more =
          co_await GetClientRewardsFromGameLogicAction(metaEngineBridge, *subAction, resourceProvider);
      rewards.insert(rewards.end(), more.begin(), more.end());
    }
  } else if (const auto* const currency = dynamic_cast<const engine::AddCurrencyAction*>(&action)) {
    const MetaGameResourceType type = co_await ValueOfProvider(metaEngineBridge, *currency->CurrencyType);
    rewards.push_back({ToClientRewardType(type), co_await ValueOfProvider(metaEngineBridge, *currency->AmountToAdd)});
  } else if (const auto* const marks = dynamic_cast<const engine::AddInGameCurrencyAction*>(&action)) {
    rewards.push_back(
        {ClientRewardType::MidRunShopCurrency, co_await ValueOfProvider(metaEngineBridge, *marks->Amount)});
  } else if (const auto* const gift = dynamic_cast<const engine::AddRewardToPlayerAction*>(&action)) {
    const auto response = co_await metaEngineBridge.GetConcreteReward({gift->Rewards});
    if (response.Body) rewards = ToClientRewards(response.Body->ConcreteRewardsData, resourceProvider);
    if (rewards.empty()) CrashlyticsBridge::LogException(" AddRewardToPlayerAction: rewards are empty?");
  }
  co_return rewards;
}

bool CanAggregate(ClientRewardType rewardType) {
  using enum ClientRewardType;
  constexpr ClientRewardType Countable[] = {HardCurrency,       EntityPick,        SoftCurrency,      EquipmentChest,
                                            SeasonPassCurrency, PiggyBankCurrency, MidRunShopCurrency};
  return std::ranges::count(Countable, rewardType) > 0;
}

ClientRewards Aggregate(std::span<const ClientRewardData> rewards) {
  ClientRewards sums, chests, singles;
  for (const ClientRewardData& reward : rewards) {
    if (reward.ClientRewardType == ClientRewardType::EquipmentChest) {
      AddToSum(chests, {reward.ClientRewardType, reward.Amount, {}, reward.ChestId, reward.Rarity});
    } else if (CanAggregate(reward.ClientRewardType)) {
      AddToSum(sums, {reward.ClientRewardType, reward.Amount});
    } else {
      singles.push_back(reward);
    }
  }
  sums.insert(sums.end(), chests.begin(), chests.end());
  sums.insert(sums.end(), singles.begin(), singles.end());
  return sums;
}

platform::OrderedMap<MetaGameResourceType, std::int64_t> GetMetaGameResources(
    std::span<const ClientRewardData> rewards) {
  platform::OrderedMap<MetaGameResourceType, std::int64_t> totals;
  for (const auto& resource : platform::NamedValues<MetaGameResourceType>()) {
    std::int64_t total = 0;
    for (const ClientRewardData& reward : rewards) {
      if (ToMetaGameResourceType(reward.ClientRewardType) == resource.Value) total += reward.Amount;
    }
    if (total > 0) totals.Set(resource.Value, total);
  }
  return totals;
}

platform::Hold AcquireVisualResource(const ClientRewardData& reward, PlayerDataController& playerData,
                                     platform::Ptr<GameDataController> gameData, bool reduceExisting) {
  const platform::Weak<VisualResource<std::int64_t>> counter =
      CounterOfReward(reward.ClientRewardType, playerData, gameData);
  if (!counter) {
    platform::Log::Error("failed to find visual resource for reward type " +
                         platform::ToString(reward.ClientRewardType));
    return {};
  }
  platform::Hold block = counter->BlockVisualUpdate().Acquire();
  if (reduceExisting) counter->SetOnlyVisual(counter->Visual().Value() - reward.Amount);
  return platform::Hold(platform::Make<FlyingReward>(counter, reward.Amount, std::move(block)));
}

}  // namespace client
