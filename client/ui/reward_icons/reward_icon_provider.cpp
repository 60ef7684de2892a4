/*
 * Turns rewards into what a tile shows: text, icon, frame and the amounts before and after.
 * ProvideVisualModel is the way in: it turns away an empty span, decides between a pack and a
 * single reward, and sends a single one to the builder for its type. Packs, pickers and plain
 * resources get their pictures from the RewardIcons asset, while chests and relics bring their
 * own. Relics also depend on the owned equipment, and isAlreadySetInData decides whether the
 * reward still has to be added to it. The two free functions at the end produce text without using
 * the class.
 */
#include "client/ui/reward_icons/reward_icon_provider.h"

#include <fmt/format.h>

#include <algorithm>

#include "client/infra/content/assets/equipment_asset.h"
#include "client/infra/content/assets/shop_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/entity_instances.h"
#include "client/integration/mirrors/owned_equipment.h"
#include "client/state/equipment/equipment_utils.h"
#include "client/state/tournament/tournament_data.h"
#include "client/ui/relics/relic_tile.h"
#include "client/ui/text/currency.h"
#include "client/ui/text/rarity.h"
#include "client/ui/text/terms/enumerations.h"
#include "client/utils/time/time_texts.h"
#include "engine/model/enumerations/reward_types.h"
#include "platform/core/log.h"
#include "platform/scene/assets.h"
#include "platform/scene/yaml_reader.h"
#include "platform/text/format.h"

namespace client {

using platform::Log;

namespace {

constexpr Term GuaranteedPick{"Code/Reward/Guaranteed Pick"};
constexpr Term Gems{"Code/Reward/Gems"};
constexpr Term Picks{"Code/Reward/Picks"};

// A key without a value gives a default SpriteConfigModel. Its Sprite is empty, which means no
// picture, so a gap in a table costs a picture and not a null dereference.
template <class Table, class Key>
SpriteConfigModel Choose(const Table& table, const Key& key) {
  const platform::Ptr<const SpriteConfigModel> chosen = table.GetValue(key);
  return chosen ? *chosen : SpriteConfigModel();
}

}  // namespace

void SpriteConfigModel::Describe(platform::Description<SpriteConfigModel>& type) {
  type.Member<&SpriteConfigModel::Sprite>("_sprite")
      .Member<&SpriteConfigModel::Scale>("_scale")
      .Member<&SpriteConfigModel::ZRotation>("_zRotation")
      .Tagged(platform::Shorthand{"_sprite"});
}

void RewardIcons::Describe(platform::Description<RewardIcons>& type) {
  type.Member<&RewardIcons::DefaultFrame>("_defaultFrame")
      .Member<&RewardIcons::Frames>("_frames")
      .Member<&RewardIcons::RewardPacks>("_rewardPacks")
      .Member<&RewardIcons::ResourceRewards>("_resourceRewards")
      .Member<&RewardIcons::GuaranteedPicker>("_guaranteedPicker");
}

// `needs` holds references, so the resources and the equipment must outlive this object. The asset
// is loaded once here, and the const methods only read it.
RewardIconResourceProvider::RewardIconResourceProvider(const Needs& needs)
    : _needs(needs), _icons(platform::LoadAsset<RewardIcons>("reward_icons")) {}

std::optional<ProvideRewardVisualModel> RewardIconResourceProvider::ProvideVisualModel(
    std::span<const ClientRewardData> datas, std::optional<RewardPackType> rewardPackType,
    std::optional<float> multiplyAmount, bool isAlreadySetInData) const {
  if (datas.empty()) {
    Log::Error("RewardIconResourceProvider: rewards received is either null or empty");
    return std::nullopt;
  }
  // A given pack type wins even over a single reward, so a pack that holds one reward still looks
  // like a pack.
  if (rewardPackType) return OfPack(*rewardPackType);
  if (datas.size() > 1) {
    Log::Warning("RewardIconResourceProvider: several rewards came without the type of their pack");
    return OfPack(RewardPackType::Small);
  }
  const ClientRewardData& reward = datas.front();
  switch (reward.ClientRewardType) {
    case ClientRewardType::EquipmentChest:
      return OfChest(reward);
    case ClientRewardType::Equipment:
      return OfEquipment(reward, isAlreadySetInData);
    case ClientRewardType::GuaranteedPicker:
      return OfPicker(reward);
    // Types without a case of their own are looked up by tag in ResourceRewards. This is the only
    // branch where multiplyAmount has an effect.
    default:
      return OfResource(reward, multiplyAmount);
  }
}

// PreAmount and PostAmount keep their default of 1, so CopiesAmount() is 0 for a pack.
ProvideRewardVisualModel RewardIconResourceProvider::OfPack(RewardPackType type) const {
  return {.DisplayText = ToDisplayText(type),
          .IconData = Choose(_icons->RewardPacks, type),
          .Frame = _icons->DefaultFrame,
          .IsRewardPack = true};
}

// The reward must carry the ChestId of a known chest. Counting from 0 makes CopiesAmount() the
// number of chests: 3 chests give 3 - 0 = 3.
ProvideRewardVisualModel RewardIconResourceProvider::OfChest(const ClientRewardData& reward) const {
  const RelicChestAsset& chest = *_needs.Resources.GetRelicChestAsset(reward.ChestId.value());
  return {.DisplayText = EnumLocalization::GetTextWithRarityStyle(chest.Name(), chest.FakeClientRarity()),
          .IconData = {chest.Icon()},
          .Frame = _icons->DefaultFrame,
          .PreAmount = 0,
          .PostAmount = reward.Amount};
}

ProvideRewardVisualModel RewardIconResourceProvider::OfEquipment(const ClientRewardData& reward,
                                                                 bool isAlreadySetInData) const {
  const EquipmentAsset& relic = *_needs.Resources.GetEquipment(reward.TypeId.value());
  const ReplicasAroundReward replicas = GetEquipmentPreAndPostAmount(reward, _needs.Equipment);
  // Worked out before the model because it suppresses the progress: a relic is shown as new or
  // with its copies for the next level, but not with both.
  const bool isNew = ShowIsNewEquipment(reward, isAlreadySetInData);
  return {.DisplayText = EnumLocalization::GetTextWithStyle(relic.Rarity()),
          .IconData = {relic.Sprite()},
          .Frame = Choose(_icons->Frames, relic.Rarity()),
          .PreAmount = replicas.Before,
          .PostAmount = replicas.After,
          .Replicas = isNew ? std::nullopt : GetReplicasProgress(reward, isAlreadySetInData),
          .IsNew = isNew};
}

std::optional<ReplicasProgress> RewardIconResourceProvider::GetReplicasProgress(const ClientRewardData& equipment,
                                                                                bool isAlreadySetInData) const {
  const auto* const owned = _needs.Equipment.Owned().Find(*equipment.TypeId);
  if (!owned) {
    const EquipmentAsset& relic = *_needs.Resources.GetEquipment(*equipment.TypeId);
    const std::int32_t firstLevel = GetPermaEquipmentUpgradeDataDTO(_needs.Resources, relic, 1).ReplicaAmountCost;
    return ReplicasProgress{equipment.Amount, firstLevel};
  }
  const EquipmentInstance& relic = **owned;
  // Has to come before LevelUpCost() is dereferenced below, since at the last level there is no
  // next one to pay for.
  if (IsAtLastLevel(relic)) return std::nullopt;
  // A mirror that includes the reward has its copies in ReplicasAmount() already, and adding them
  // again would count them twice. With 5 copies owned and a reward of 3, the result is 5 if the
  // reward is set and 8 if it isn't.
  return ReplicasProgress{relic.ReplicasAmount() + (isAlreadySetInData ? 0 : equipment.Amount),
                          relic.LevelUpCost()->ReplicaAmountCost};
}

// Passes a fixed `true`, so the mirror must include the reward by the time this is called. Other
// types stop at the first test, so TypeId is needed only for relics.
bool RewardIconResourceProvider::StandsOut(const ClientRewardData& reward) const {
  return reward.ClientRewardType == ClientRewardType::Equipment &&
         (ShowIsNewEquipment(reward, /*isAlreadySetInData=*/true) ||
          _needs.Resources.GetEquipment(*reward.TypeId)->Rarity() == engine::RarityType::Legendary);
}

bool RewardIconResourceProvider::ShowIsNewEquipment(const ClientRewardData& equipment, bool isAlreadySetInData) const {
  const auto* const owned = _needs.Equipment.Owned().Find(*equipment.TypeId);
  if (!isAlreadySetInData) return !owned;
  if (!owned) {
    Log::Error("Equipment is not in data when it should have been\nEquipment ID: " + equipment.TypeId->ToString());
    return true;
  }
  // Once the reward is in the data, owning the relic proves nothing. It counts as new if it is at
  // level index 0 and has exactly the copies of this reward: for a reward of 3, a count of 3 means
  // new, and 5 means that 2 were there before.
  return (*owned)->EquipmentLevelIndex() == 0 && (*owned)->ReplicasAmount() == equipment.Amount;
}

ProvideRewardVisualModel RewardIconResourceProvider::OfPicker(const ClientRewardData& reward) const {
  // A picker without a rarity gets both the text and the frame of Common.
  const engine::RarityType rarity = reward.Rarity.value_or(engine::RarityType::Common);
  return {.DisplayText = GuaranteedPick(EnumLocalization::GetText(rarity)),
          .IconData = _icons->GuaranteedPicker,
          .Frame = Choose(_icons->Frames, rarity),
          .PreAmount = 0,
          .PostAmount = reward.Amount};
}

ProvideRewardVisualModel RewardIconResourceProvider::OfResource(const ClientRewardData& reward,
                                                                std::optional<float> multiplyAmount) const {
  const ClientRewardType type = reward.ClientRewardType;
  // The first table with this tag is used, and the amount then picks the picture inside it.
  const auto icons = std::ranges::find(_icons->ResourceRewards, type, [](const auto& table) { return table.Tag; });
  // The result here is a default model without text or picture. ProvideVisualModel still returns a
  // value for it, so callers can't tell it from success by testing the optional.
  if (icons == _icons->ResourceRewards.end()) {
    Log::Error(
        fmt::format("RewardIconResourceProvider: Could not get a icon for {} reward type", platform::ToString(type)));
    return {};
  }
  ProvideRewardVisualModel model{.IconData = Choose(*icons, reward.Amount), .Frame = _icons->DefaultFrame};
  // A booster is described by its duration, with zero for an absent one. Its amount has only
  // chosen the icon.
  if (type == ClientRewardType::InGameResourceGainBooster) {
    model.DisplayText = GetTimeSpanString(reward.Duration.value_or(platform::TimeSpan()), {.HideZeroValues = true});
  } else if (type == ClientRewardType::SpinToken || !multiplyAmount) {
    // Spin tokens come here even with a multiple, so they show their plain amount.
    model.DisplayText = platform::FormatNumber(reward.Amount, "N0");
  } else {
    // The cast drops the fraction: 25 with a multiple of 1.5 is 37.5 and is shown as 37.
    model.DisplayText =
        platform::FormatNumber(static_cast<std::int64_t>(static_cast<float>(reward.Amount) * *multiplyAmount), "N0");
  }
  const auto resource = VisualResourceTypeOf(type);
  if (resource && type != ClientRewardType::SpinToken) model.IconDisplayInText = GetCurrencyIcon(*resource);
  return model;
}

// Only a text that begins with a rarity style is changed, and only in that first tag:
// rarity-text-rare becomes rarity-text-rare-light-bg. A text that contains the suffix is returned
// as it is, so a second call does no harm.
std::string ForVellum(std::string text) {
  if (!text.starts_with(R"(<vxstyle="rarity-text-)") || text.find("-light-bg") != text.npos) return text;
  return text.insert(text.find(R"(">)"), "-light-bg");
}

std::string GetRewardsString(const engine::IConcreteRewardData& concreteRewardData) {
  const std::int64_t amount = concreteRewardData.Amount();
  switch (concreteRewardData.Type()) {
    case engine::RewardType::HardCurrency:
      return Gems(amount);
    case engine::RewardType::EntityPick:
      return Picks(amount);
    default:
      return {};
  }
}

}  // namespace client
