// Chooses the picture and the text for a reward's tile, from the tables in data/reward_icons.yaml.
#pragma once

#include <optional>
#include <span>
#include <string>

#include "client/contracts/client_reward_data.h"
#include "client/contracts/reward_pack_type.h"
#include "client/infra/conditions/conditions.h"
#include "platform/core/described.h"

namespace client {

class IEquipmentContext;
class VarnholdResourceProvider;

struct SpriteConfigModel {
  std::string Sprite;  // empty if there is no picture
  float Scale = 1;
  float ZRotation = 0;

  static void Describe(platform::Description<SpriteConfigModel>& type);
};

// The relic's copies for its next level.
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
  // The numbers that the player has before and after the reward.
  std::int64_t PreAmount = 1;
  std::int64_t PostAmount = 1;
  std::optional<ReplicasProgress> Replicas = {};
  bool IsNew = false;
  bool IsRewardPack = false;

  std::string DisplayTextWithIcon() const { return DisplayText + IconDisplayInText; }
  std::int64_t CopiesAmount() const { return PostAmount - PreAmount; }
};

struct RewardIcons final : platform::Object {
  SpriteConfigModel DefaultFrame;
  ConditionValueProvider<engine::RarityType, SpriteConfigModel> Frames;
  ConditionValueProvider<RewardPackType, SpriteConfigModel> RewardPacks;
  // One table for each type of reward, by the amount.
  std::vector<TaggableConditionValueProvider<ClientRewardType, std::int64_t, SpriteConfigModel>> ResourceRewards;
  SpriteConfigModel GuaranteedPicker;

  static void Describe(platform::Description<RewardIcons>& type);
};

class RewardIconResourceProvider {
 public:
  struct Needs {
    const VarnholdResourceProvider& Resources;
    const IEquipmentContext& Equipment;
  };
  explicit RewardIconResourceProvider(const Needs& needs);

  // Several rewards are shown as one pack, so give a pack type for them. `isAlreadySetInData` says whether the player's
  // mirror includes the reward. If there is no reward, logs an error and returns nothing.
  std::optional<ProvideRewardVisualModel> ProvideVisualModel(std::span<const ClientRewardData> datas,
                                                             std::optional<RewardPackType> rewardPackType = {},
                                                             std::optional<float> multiplyAmount = {},
                                                             bool isAlreadySetInData = true) const;

  // True for a relic that the player didn't have before, and for each Legendary one.
  bool StandsOut(const ClientRewardData& reward) const;

 private:
  ProvideRewardVisualModel OfPack(RewardPackType type) const;
  ProvideRewardVisualModel OfChest(const ClientRewardData& reward) const;
  ProvideRewardVisualModel OfEquipment(const ClientRewardData& reward, bool isAlreadySetInData) const;
  ProvideRewardVisualModel OfPicker(const ClientRewardData& reward) const;
  ProvideRewardVisualModel OfResource(const ClientRewardData& reward, std::optional<float> multiplyAmount) const;
  // Includes the reward. Absent at the last level.
  std::optional<ReplicasProgress> GetReplicasProgress(const ClientRewardData& equipment, bool isAlreadySetInData) const;
  bool ShowIsNewEquipment(const ClientRewardData& equipment, bool isAlreadySetInData) const;

  const Needs _needs;
  platform::Ref<const RewardIcons> _icons;
};

// Changes colours of rarities in the text to darker ones, for a light background.
std::string ForVellum(std::string text);

// A sentence for gems or a pick, with the markup of descriptions. Empty for all other rewards.
std::string GetRewardsString(const engine::IConcreteRewardData& concreteRewardData);

}  // namespace client
