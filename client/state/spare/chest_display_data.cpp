#include "client/state/spare/chest_display_data.h"

#include <fmt/format.h>

#include "client/infra/content/assets/equipment_asset.h"
#include "client/infra/content/resource_provider.h"
#include "engine/foundations/math_utils.h"
#include "engine/model/enumerations/reward_types.h"
#include "platform/core/random.h"
#include "platform/text/localization.h"

namespace client {

namespace {

std::optional<std::string> TextOfLevel(const platform::OrderedMap<std::int32_t, std::string>& texts,
                                       std::int32_t level) {
  return texts.Contains(level) ? std::optional(texts.At(level)) : std::nullopt;
}

}  // namespace

std::string PermaChestData::Name() const { return platform::TheLocalization().Translate(NameTerm); }

std::string PermaChestData::NonLocalizedName() const {
  return platform::TheLocalization().Find(NameTerm, "English").value_or(NameTerm);
}

std::string PermaChestData::Description() const { return platform::TheLocalization().Translate(DescriptionTerm); }

std::optional<std::string> PermaChestData::SoftCurrencyRewardFromChestLevel(std::int32_t level) const {
  return TextOfLevel(SoftCurrencyRewardPerLevel, level);
}

std::optional<std::string> PermaChestData::HardCurrencyRewardFromChestLevel(std::int32_t level) const {
  return TextOfLevel(HardCurrencyRewardPerLevel, level);
}

std::string PermaChestDataOptionEntry::ToString() const {
  return fmt::format("Between {0} - {1} of {2}", MinCards, MaxCards, platform::NameOf(RarityType));
}

platform::Ref<EquipmentReward> EquipmentReward::CreateTest(const VarnholdResourceProvider& resourceProvider) {
  using platform::Random;
  const auto& relics = resourceProvider.GetAllEquipments();
  engine::EquipmentMetaInstanceDTO item;
  item.TypeId = relics[Random::Range(0, static_cast<std::int32_t>(relics.size()))]->Id();
  item.Level = Random::Range(1, 40);
  item.Rarity = engine::RarityType(Random::Range(0, static_cast<std::int32_t>(engine::RarityType::Legendary) + 1));
  item.LevelUpCosts = {{.ReplicaAmountCost = 15, .SoftCurrencyCost = 50}};
  item.IsInEffect = true;
  return platform::Make<EquipmentReward>(std::move(item), 1);
}

engine::RewardType EquipmentReward::Type() const { return engine::RewardType::Relic; }

void EquipmentReward::MultiplyRewardAmount(float multiplyBy) {
  _amount = engine::CutToWhole<std::int64_t>(static_cast<float>(_amount) * multiplyBy);
}

std::string EquipmentReward::ToString() const {
  return fmt::format("EquipmentReward {0} of {1}", _amount, Item.TypeId.ToString());
}

}  // namespace client
