// Small components that show an amount or a reward.
#pragma once

#include <string>
#include <vector>

#include "client/contracts/visual_resource_type.h"
#include "client/ui/rewards/reward_item_display.h"

namespace client {

class AudioLinkManager;

// A price or a balance. Hidden until it is set. Its text must contain places for the amount and for the currency's
// icon.
class CurrencyItemDisplay final : public platform::Component {
 public:
  void Show(std::int64_t amount, VisualResourceType type);
  void Show(std::int64_t amount, engine::MetaGameResourceType type);
  void ShowBalance(std::int64_t amount) { Show(amount, std::string()); }
  void Hide();

  static void Describe(platform::Description<CurrencyItemDisplay>& type);

 private:
  void Awake() override;
  void Show(std::int64_t amount, const std::string& icon);

  platform::Weak<VxTextTemplate> _text;
  bool _wasSet = false;
};

// Shows experience that flies to the player's level.
class ExperienceRewardDisplay final : public platform::Component {
 public:
  struct Needs {
    const TargetableProviderHolder& Targets;
    AudioLinkManager& Audio;
  };

  // Ends when it has arrived.
  static platform::Task<> SpawnFlyToTargetAndDestroy(std::int32_t amount, platform::Node& parent,
                                                     platform::Vector2 startingLocation,
                                                     platform::CancellationToken cancellationToken = {});

  void Inject(const Needs& needs) { _needs = needs; }
  static void Describe(platform::Description<ExperienceRewardDisplay>& type);

 private:
  platform::Task<> FlyAndDestroy(std::int32_t amount, platform::CancellationToken cancellationToken);

  platform::Weak<VxTextTemplate> _text;
  platform::Weak<RewardsFlyToTargetableBehaviour> _rewardsFlyToTargetableBehaviour;
  platform::Late<Needs> _needs;
};

struct RewardBannerModel {
  // Only chests have a description.
  static RewardBannerModel Create(ClientRewardData rewardData);

  ClientRewardData RewardData;
  std::string Description;
};

// A reward's tile with a text below it.
class RewardBannerController final : public platform::Component {
 public:
  // Adds up equal rewards, and creates a banner for each sum. They become the last children of the holder.
  static std::vector<platform::Weak<RewardBannerController>> CreateBanners(std::span<const ClientRewardData> rewards,
                                                                           platform::Node& holder);

  void SetData(RewardBannerModel model);
  client::RewardItemDisplay& RewardItemDisplay() const { return *_rewardItemDisplay; }

  static void Describe(platform::Description<RewardBannerController>& type);

 private:
  platform::Weak<client::RewardItemDisplay> _rewardItemDisplay;
  platform::Weak<AlreadyLocalizedVxText> _description;
};

}  // namespace client
