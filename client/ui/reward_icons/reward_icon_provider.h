// Chooses what a reward's tile shows, from the tables of data/reward_icons.yaml.
#pragma once

#include <optional>
#include <span>
#include <string>

#include "client/contracts/client_reward_data.h"
#include "client/contracts/reward_pack_type.h"
#include "platform/core/described.h"
#include "platform/core/ordered_map.h"

namespace client {

class IEquipmentContext;
class VarnholdResourceProvider;

struct SpriteConfigModel {
  std::string Sprite;  // empty for none
  float Scale = 1;
  float ZRotation = 0;

  static void Describe(platform::Description<SpriteConfigModel>& type);
};

// A relic's copies towards its next level.
struct ReplicasProgress {
  std::int64_t Amount = 0;
  std::int64_t RequiredAmount = 0;

  bool IsComplete() const { return Amount >= RequiredAmount; }
};

struct ProvideRewardVisualModel {
  std::string DisplayText = {};  // for a VxText
  std::string IconDisplayInText = {};
  SpriteConfigModel IconData = {};
  SpriteConfigModel Frame = {};
  // How many the player has before and after.
  std::int64_t PreAmount = 1;
  std::int64_t PostAmount = 1;
  std::optional<ReplicasProgress> Replicas = {};
  bool IsNew = false;
  bool IsRewardPack = false;

  std::string DisplayTextWithIcon() const { return DisplayText + IconDisplayInText; }
  std::int64_t CopiesAmount() const { return PostAmount - PreAmount; }
};

struct RewardIcons final : platform::Object {
  // By the least amount for which each is shown, in rising order.
  using ByAmount = platform::OrderedMap<std::int64_t, SpriteConfigModel>;

  SpriteConfigModel DefaultFrame;
  platform::OrderedMap<RewardPackType, SpriteConfigModel> RewardPacks;
  platform::OrderedMap<ClientRewardType, ByAmount> ResourceRewards;
  SpriteConfigModel GuaranteedPicker;

  static void Describe(platform::Description<RewardIcons>& type);
};

class RewardIconResourceProvider {
 public:
  RewardIconResourceProvider(const VarnholdResourceProvider& resourceProvider,
                             const IEquipmentContext& equipmentContext);

  // Several rewards are shown as a pack, whose type should be given. `isAlreadySetInData`: the player's mirror has the
  // reward already. Without any reward it logs an error and gives nothing.
  std::optional<ProvideRewardVisualModel> ProvideVisualModel(std::span<const ClientRewardData> datas,
                                                             std::optional<RewardPackType> rewardPackType = {},
                                                             std::optional<float> multiplyAmount = {},
                                                             bool isAlreadySetInData = true) const;

  // A relic that the player hadn't got before it, or a Legendary one: that has always been waited for.
  bool StandsOut(const ClientRewardData& reward) const;

 private:
  ProvideRewardVisualModel OfPack(RewardPackType type) const;
  ProvideRewardVisualModel OfChest(const ClientRewardData& reward) const;
  ProvideRewardVisualModel OfEquipment(const ClientRewardData& reward, bool isAlreadySetInData) const;
  ProvideRewardVisualModel OfPicker(const ClientRewardData& reward) const;
  ProvideRewardVisualModel OfResource(const ClientRewardData& reward, std::optional<float> multiplyAmount) const;
  // With the reward. Empty at the last level.
  std::optional<ReplicasProgress> GetReplicasProgress(const ClientRewardData& equipment, bool isAlreadySetInData) const;
  bool ShowIsNewEquipment(const ClientRewardData& equipment, bool isAlreadySetInData) const;

  const VarnholdResourceProvider& _resourceProvider;
  const IEquipmentContext& _equipmentContext;
  platform::Ref<const RewardIcons> _icons;
};

// The same text for a light ground: a name in its rarity's colour takes the darker one.
std::string ForVellum(std::string text);

// Gems or picks as a sentence, in the markup of descriptions; empty for any other reward.
std::string GetRewardsString(const engine::IConcreteRewardData& concreteRewardData);

}  // namespace client
