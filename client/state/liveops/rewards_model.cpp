#include "client/state/liveops/rewards_model.h"

#include <charconv>

#include "client/infra/content/assets/shop_assets.h"
#include "client/state/store/purchasable_chest.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "client/utils/serialization/json_util.h"
#include "engine/model/run/revive.h"

namespace client {

using engine::MetaGameResourceType;
using engine::RarityType;

namespace {

struct ChestKey {
  std::string_view Key;
  RarityType Rarity;
  bool IsHeroChest;
};

constexpr ChestKey ChestKeys[] = {{"CommonFreeChest", RarityType::Common, false},
                                  {"RareFreeChest", RarityType::Rare, true},
                                  {"EpicFreeChest", RarityType::Epic, false},
                                  {"LegendaryFreeChest", RarityType::Legendary, false},
                                  {"OmniFreeChest2", RarityType::Legendary, true}};

struct KinoaPickerDataObject : platform::Object {
  std::string Rarities;  // the numbers of rarities, as "[2]" or "1,3"

  static void Describe(platform::Description<KinoaPickerDataObject>& type) {
    type.Member<&KinoaPickerDataObject::Rarities>("rarity");
  }
};

// Uses only the first rarity.
std::optional<RarityType> ReadPickerRarity(const std::string& body) {
  platform::Ref<KinoaPickerDataObject> data;
  if (!body.empty()) JsonUtil::PopulateObject(body, data);
  if (!data) {
    CrashlyticsBridge::LogException("!!!!!!!!! KinoaPickerDataObject is null");
    return std::nullopt;
  }
  const std::string& text = data->Rarities;
  std::int32_t number = -1;
  std::from_chars(text.data() + std::min(text.find_first_not_of("[ "), text.size()), text.data() + text.size(), number);
  if (platform::NameOf(RarityType(number)).empty()) throw platform::Exception("A message names the rarity " + text);
  return RarityType(number);
}

platform::Ref<const RelicChestAsset> FindShopChest(std::span<const PurchasableChestModel> shopChests,
                                                   const ChestKey& key) {
  for (const PurchasableChestModel& offer : shopChests) {
    const RelicChestAsset& chest = *offer.ChestAsset;
    if (chest.FakeClientRarity() == key.Rarity && chest.IsHeroChest() == key.IsHeroChest) return offer.ChestAsset;
  }
  throw platform::Exception("The shop has no chest for " + std::string(key.Key));
}

void AddResource(KinoaRewardsModel& model, const platform::MessageResource& resource,
                 std::span<const PurchasableChestModel> shopChests) {
  const std::string& key = resource.Key;
  const auto amount = static_cast<std::int32_t>(resource.Amount);
  const auto throwIf = [&key](bool isRepeated) {
    if (isRepeated) throw platform::Exception("A message gives " + key + " twice");
  };
  if (key == "Spins") {
    model.SpinsAmount = amount;
  } else if (key == "x2BoosterKey") {
    model.BoosterDurationInMinutes = amount;
  } else if (key == "GuaranteedRarityPicker") {
    model.GuaranteedPickerRarity = ReadPickerRarity(resource.Body);
  } else if (key == "SoftCurrency" || key == "HardCurrency") {
    throwIf(!model.MetaGameResources.TryAdd(*platform::ParseName<MetaGameResourceType>(key), resource.Amount));
  } else if (const auto chestKey = std::ranges::find(ChestKeys, key, &ChestKey::Key); chestKey != std::end(ChestKeys)) {
    const auto chest = FindShopChest(shopChests, *chestKey);
    throwIf(std::ranges::count(model.Chests, chest, &KinoaRewardsModel::ChestReward::Chest) > 0);
    model.Chests.push_back({chest, amount});
  } else {
    CrashlyticsBridge::LogException("Kinoa rewards is not implemented for resource " + key);
  }
}

}  // namespace

Grant GrantOf(const platform::LiveOpsMessage& message) { return Grant("gift of message " + message.Uuid); }
Grant UseOf(const platform::LiveOpsMessage& message) { return Grant("use of message " + message.Uuid); }

KinoaRewardSource::KinoaRewardSource(AnalyticPlayerDataMovementSourceType type, const platform::LiveOpsMessage& message,
                                     std::optional<std::int32_t> step)
    : Grant(step ? client::Grant(GrantOf(message).Name() + " #" + std::to_string(*step)) : GrantOf(message)),
      MovementSourceType(type),
      SourceAdditionalInfo(message.Name),
      SourceAdditionalInfoGuid(message.MessageId) {}

platform::Ref<KinoaRewardsModel> KinoaRewardsModel::Create(std::span<const PurchasableChestModel> shopChests,
                                                           KinoaRewardSource source,
                                                           std::span<const platform::MessageResource> resources,
                                                           std::optional<std::int32_t> midRunShopCurrency) {
  const auto model = platform::Make<KinoaRewardsModel>(std::move(source));
  for (const platform::MessageResource& resource : resources) AddResource(*model, resource, shopChests);
  model->MidRunShopCurrency = midRunShopCurrency;
  return model;
}

std::vector<ClientRewardData> KinoaRewardsModel::GetRewards() const {
  using Kind = ClientRewardType;
  std::vector<ClientRewardData> rewards;
  if (SpinsAmount) rewards.push_back({Kind::SpinToken, *SpinsAmount});
  if (GuaranteedPickerRarity)
    rewards.push_back({.ClientRewardType = Kind::GuaranteedPicker, .Amount = 1, .Rarity = GuaranteedPickerRarity});
  if (MidRunShopCurrency) rewards.push_back({Kind::MidRunShopCurrency, *MidRunShopCurrency});
  for (const auto& [currency, amount] : MetaGameResources) {
    const Kind kind = currency == MetaGameResourceType::HardCurrency ? Kind::HardCurrency : Kind::SoftCurrency;
    if (amount > 0) rewards.push_back({kind, amount});
  }
  for (const auto& [chest, count] : Chests) {
    if (count > 0)
      rewards.push_back({Kind::EquipmentChest, count, std::nullopt, chest->Id(), chest->FakeClientRarity()});
  }
  if (BoosterDurationInMinutes > 0) {
    rewards.push_back({.ClientRewardType = Kind::InGameResourceGainBooster,
                       .Amount = 1,
                       .Duration = platform::TimeSpan::FromMinutes(*BoosterDurationInMinutes)});
  }
  return rewards;
}

Goods KinoaRewardsModel::ToGoods() const {
  Goods goods{.SourceType = static_cast<std::int32_t>(Source.MovementSourceType),
              .SourceName = Source.SourceAdditionalInfo,
              .SourceId = Source.SourceAdditionalInfoGuid};
  // Leaves out wrong amounts, because the engine would take a negative one from the player.
  for (const auto& [currency, amount] : MetaGameResources) {
    if (amount > 0) goods.Resources.Set(currency, amount);
  }
  for (const auto& [chest, count] : Chests) {
    if (count > 0) goods.Chests.Set(chest->Id(), count);
  }
  if (BoosterDurationInMinutes > 0) goods.BoosterMinutes = BoosterDurationInMinutes;
  return goods;
}

client::Voucher KinoaRewardsModel::ToReviveVoucher() const {
  if (!SpinsAmount) throw platform::Exception("The revive offer " + Source.SourceAdditionalInfo + " has no spins");
  return {Voucher::Kind::Revive, Source.SourceAdditionalInfo, *SpinsAmount, GuaranteedPickerRarity};
}

engine::ReviveRewardData ToReviveRewardData(const Voucher& revive) {
  engine::ReviveRewardData reward;
  reward.AmountOfSpins = revive.Spins;
  reward.GuaranteedRarityType = revive.PickerRarity;
  return reward;
}

}  // namespace client
