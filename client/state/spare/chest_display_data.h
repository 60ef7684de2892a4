// Data for a screen that shows the contents of a chest. No screen uses it yet, because the shop reads the chests'
// assets.
#pragma once

#include <optional>
#include <string>

#include "client/utils/spare/weighted_random.h"
#include "engine/contracts/rewards.h"
#include "engine/dto/equipment_dto.h"
#include "platform/core/ordered_map.h"

namespace client {

class VarnholdResourceProvider;

struct PermaChestData final : platform::Object {
  engine::RarityType Rarity{};
  std::string Icon;
  std::string NameTerm;
  std::string DescriptionTerm;
  bool IsFreeChest = false;
  bool IsGeneric = false;
  // Texts, by the level of the chest.
  platform::OrderedMap<std::int32_t, std::string> SoftCurrencyRewardPerLevel;
  platform::OrderedMap<std::int32_t, std::string> HardCurrencyRewardPerLevel;

  std::string Name() const;
  std::string NonLocalizedName() const;
  std::string Description() const;
  std::optional<std::string> SoftCurrencyRewardFromChestLevel(std::int32_t level) const;
  std::optional<std::string> HardCurrencyRewardFromChestLevel(std::int32_t level) const;
};

struct PermaChestDataOptionEntry {
  float Chance = 0;
  float ChanceForNewItem = 0;
  engine::RarityType RarityType{};
  std::int32_t MinCards = 1;
  std::int32_t MaxCards = 10;
  WeightedChanceGenerator<std::int32_t> CardAmountGenerator;

  std::string ToString() const;
};

// Several copies of one relic.
class EquipmentReward final : public engine::IConcreteRewardData {
 public:
  EquipmentReward(engine::EquipmentMetaInstanceDTO item, std::int32_t amount)
      : Item(std::move(item)), _amount(amount) {}
  // Creates a reward with any relic at any level, for testing a screen.
  static platform::Ref<EquipmentReward> CreateTest(const VarnholdResourceProvider& resourceProvider);

  const engine::EquipmentMetaInstanceDTO Item;

  engine::RewardType Type() const override;
  std::int64_t Amount() const override { return _amount; }
  void SetAmount(std::int64_t amount) { _amount = amount; }
  void MultiplyRewardAmount(float multiplyBy) override;
  std::string ToString() const override;

 private:
  std::int64_t _amount;
};

}  // namespace client
