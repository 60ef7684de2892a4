// Small things that show an amount or a reward within a screen.
#pragma once

#include <string>
#include <vector>

#include "client/contracts/visual_resource_type.h"
#include "client/ui/rewards/reward_item_display.h"

namespace client {

class AudioLinkManager;

// A cost or a balance, hidden until it is shown. Its text has places for the amount and the currency's icon.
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

// The experience that has been won, on its way to the player's level.
class ExperienceRewardDisplay final : public platform::Component {
 public:
  // Ends when it has arrived.
  static platform::Task<> SpawnFlyToTargetAndDestroy(std::int32_t amount, platform::Node& parent,
                                                     platform::Vector2 startingLocation,
                                                     platform::CancellationToken cancellationToken = {});

  void Inject(const TargetableProviderHolder& targetableProvider, AudioLinkManager& audioLink);
  static void Describe(platform::Description<ExperienceRewardDisplay>& type);

 private:
  platform::Task<> FlyAndDestroy(std::int32_t amount, platform::CancellationToken cancellationToken);

  platform::Weak<VxTextTemplate> _text;
  platform::Weak<RewardsFlyToTargetableBehaviour> _rewardsFlyToTargetableBehaviour;
  platform::Ptr<const TargetableProviderHolder> _targetableProvider;
  platform::Ptr<AudioLinkManager> _audioLink;
};

struct RewardBannerModel {
  // Only a chest has a description.
  static RewardBannerModel Create(ClientRewardData rewardData);

  ClientRewardData RewardData;
  std::string Description;
};

// A reward's tile with a line under it.
class RewardBannerController final : public platform::Component {
 public:
  // One for each reward that is left when they have been added up, as the last children of the holder.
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
