// The tile of one reward or of a pack of rewards. Screens create it with the provider below, or contain it with `use:
// rewards/tile`. Its size is 200 by 260. It can be read on light and on dark backgrounds.
#pragma once

#include <optional>
#include <span>
#include <vector>

#include "client/contracts/reward_pack_type.h"
#include "client/integration/rewards/client_rewards.h"
#include "client/ui/flights/fly_to_target.h"

namespace platform {
class Animator;
class Button;
class Image;
class Label;
class Slider;
}  // namespace platform

namespace client {

class AlreadyLocalizedVxText;
class ConsecutiveLoginContext;
class IEquipmentRewardInformation;
class IRewardPackToolTip;
class RewardIconResourceProvider;
class VarnholdResourceProvider;
class VxTextTemplate;
struct ProvideRewardVisualModel;

struct RewardShowOptions {
  bool AlreadySetInData = true;  // the player's mirror includes the reward
  std::optional<client::RewardPackType> RewardPackType = {};
  bool ShowOnClick = false;  // a tap explains the relic
  bool AllowUpgradeOptionIfPossible = true;
  bool ShowChargerEffect = false;
  bool ShowBoostEffect = false;
  // If both are set, the amount counts from the first multiple to the second. If only the second is set, the amount is
  // shown with it until the effects have ended.
  std::optional<float> MultiplyAmountStart = {};
  std::optional<float> MultiplyAmountEnd = {};
};

class RewardItemDisplay final : public platform::Component {
 public:
  struct Needs {
    const RewardIconResourceProvider& Icons;
    const TargetableProviderHolder& Targets;
    platform::Ptr<IRewardPackToolTip> PackToolTip;
    platform::Ptr<IEquipmentRewardInformation> EquipmentInformation;
    const VarnholdResourceProvider& Resources;
  };

  // Something that multiplies one kind of reward.
  struct BoosterModel {
    ClientRewardType RewardType{};
    float BoostStrength = 1;
    bool IsFromConsecutiveLogin = false;
  };

  void Inject(const Needs& needs) { _needs = needs; }

  const ClientRewards& RewardsData() const { return _rewardsData; }
  // True for a relic that the player didn't have before.
  bool IsNew() const { return _isNewContainer->IsActiveSelf(); }
  // Shows the tile at once. The task ends with its effects. Another Show replaces them.
  platform::Task<> Show(ClientRewards rewardsData, RewardShowOptions options = {});

  // Uses dark text without an outline, for a light background.
  void LetterForVellum() { Letter(Lettering::OnVellum); }
  // Does the same with larger text, for tiles that are shown at about two thirds of their size. There is no room for a
  // chest's name then, so only the number of chests is shown.
  void LetterSmallForVellum() { Letter(Lettering::SmallOnVellum); }
  // Says what a currency is for, or its name, or names a relic and says what it does. Empty for a pack.
  std::string Purpose(bool explainsRelics = true) const;
  // Shows it below the tile, where there is only room for a relic's name.
  void ShowPurpose();

  // Each reward flies to its own target, one after the other.
  platform::Task<Arrival> FlyToTarget(Flight flight = {});
  platform::Task<> FlyAndDestroy(Flight flight = {});
  // Flies to the target in `flight`. If the amount is 0, nothing flies.
  platform::Task<Arrival> FlyToTarget(ClientRewardData reward, Flight flight);

  static void Describe(platform::Description<RewardItemDisplay>& type);

 private:
  void Awake() override;
  enum class Lettering { Anywhere, OnVellum, SmallOnVellum };

  void OnClick() const;
  void Letter(Lettering lettering);
  void SayAnew();
  std::optional<ProvideRewardVisualModel> VisualModel(std::optional<float> multiplyAmount) const;
  void ShowTexts(std::optional<float> multiplyAmount);
  platform::Task<> PlayBoostSequence();
  platform::Task<> RaiseAmount();

  platform::Weak<RewardsFlyToTargetableBehaviour> _rewardsFlyToTargetableBehaviourAble;
  platform::Weak<platform::Animator> _boostEffectAnimator;
  platform::Weak<platform::Animator> _chargerEffectAnimator;
  float _delaySetValueAfterBoostEffect = 0.4f;
  platform::Weak<platform::Image> _innerIcon;
  platform::Weak<platform::Image> _frame;
  platform::Weak<AlreadyLocalizedVxText> _text;
  platform::Weak<platform::Label> _name;
  platform::Weak<VxTextTemplate> _copiesAmountText;
  platform::Weak<platform::Node> _copiesDisplayContainer;
  platform::Weak<platform::Slider> _replicasSlider;
  platform::Weak<platform::Label> _replicasAmount;
  platform::Weak<platform::Node> _canUpgrade;
  platform::Weak<platform::Button> _clickArea;
  platform::Weak<platform::Node> _isNewContainer;
  platform::Weak<platform::Node> _flyA2BParticle;

  platform::Late<Needs> _needs;
  ClientRewards _rewardsData;
  RewardShowOptions _options;
  std::optional<float> _shownMultiple;
  Lettering _lettering = Lettering::Anywhere;
  bool _isRewardPack = false;
  bool _showsPurpose = false;
  std::int64_t _showCount = 0;
};

// The tile becomes the last child of its holder, which has to destroy it.
class RewardItemDisplayPrefabsProvider {
 public:
  struct Needs {
    const ConsecutiveLoginContext& ConsecutiveLogin;
  };

  using Tile = platform::Weak<RewardItemDisplay>;
  using BoosterModel = RewardItemDisplay::BoosterModel;

  void Inject(const Needs& needs) { _needs = needs; }

  Tile CreateRewardItem(ClientRewardData reward, platform::Node& holder, RewardShowOptions options = {}) const;
  // Shows the reward without the multiplier first.
  Tile CreateRewardItem(ClientRewardData reward, platform::Node& holder, BoosterModel boost) const;
  // Adds the multiplier of the player's login streak, if there is one for this kind of reward.
  Tile CreateRewardItemWithCharger(ClientRewardData reward, platform::Node& holder, bool alreadySetInData = true) const;
  std::vector<Tile> CreateRewardItems(std::span<const ClientRewardData> rewards, platform::Node& holder,
                                      std::span<const BoosterModel> boosts = {}, bool alreadySetInData = true) const;

 private:
  platform::Late<Needs> _needs;
};

}  // namespace client
