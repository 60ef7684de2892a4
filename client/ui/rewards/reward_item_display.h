// The tile of one reward, or of a pack of them. Screens get theirs from the provider below, or hold one by
// `use: rewards/tile`. It is 200 by 260, and reads on vellum as on water.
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
class ToastProvider;
class VarnholdResourceProvider;
class VxTextTemplate;
struct ProvideRewardVisualModel;

struct RewardShowOptions {
  bool AlreadySetInData = true;  // the player's mirror has it
  std::optional<client::RewardPackType> RewardPackType = {};
  bool ShowOnClick = false;  // what a relic does, or what a currency is for
  bool AllowUpgradeOptionIfPossible = true;
  bool ShowChargerEffect = false;
  bool ShowBoostEffect = false;
  // With both, the amount counts from one multiple to the other. With the end alone, it is shown at that multiple until
  // the effects are over.
  std::optional<float> MultiplyAmountStart = {};
  std::optional<float> MultiplyAmountEnd = {};
};

class RewardItemDisplay final : public platform::Component {
 public:
  // Something that has multiplied a kind of reward.
  struct BoosterModel {
    ClientRewardType RewardType{};
    float BoostStrength = 1;
    bool IsFromConsecutiveLogin = false;
  };

  void Inject(const RewardIconResourceProvider& rewardIconProvider, const TargetableProviderHolder& targetableProvider,
              platform::Ptr<IRewardPackToolTip> packToolTip,
              platform::Ptr<IEquipmentRewardInformation> equipmentInformation,
              const VarnholdResourceProvider& resourceProvider, ToastProvider& toasts);

  const ClientRewards& RewardsData() const { return _rewardsData; }
  // A relic that the player has not had before.
  bool IsNew() const { return _isNewContainer->IsActiveSelf(); }
  // It shows at once; the task is that of its effects. A later Show takes over from them.
  platform::Task<> Show(ClientRewards rewardsData, RewardShowOptions options = {});

  // Ink in place of the outlined lettering that reads anywhere.
  void LetterForVellum() { Letter(Lettering::OnVellum); }
  // The same in larger type, for a tile that is shown at about two thirds of its size. That is too small for a chest's
  // name, which gives way to their number.
  void LetterSmallForVellum() { Letter(Lettering::SmallOnVellum); }
  // What a currency is for, or else what it is called; and what a relic is about. Of a pack, nothing.
  std::string Purpose() const;
  void ShowPurpose();  // below the tile

  // Each reward to its own target, one after another.
  platform::Task<Arrival> FlyToTarget(Flight flight = {});
  platform::Task<> FlyAndDestroy(Flight flight = {});
  // To the flight's target. No amount flies nowhere.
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

  platform::Ptr<const RewardIconResourceProvider> _rewardIconProvider;
  platform::Ptr<const TargetableProviderHolder> _targetableProvider;
  platform::Ptr<IRewardPackToolTip> _packToolTip;
  platform::Ptr<IEquipmentRewardInformation> _equipmentInformation;
  platform::Ptr<const VarnholdResourceProvider> _resourceProvider;
  platform::Ptr<ToastProvider> _toasts;
  ClientRewards _rewardsData;
  RewardShowOptions _options;
  std::optional<float> _shownMultiple;
  Lettering _lettering = Lettering::Anywhere;
  bool _isRewardPack = false;
  bool _showsPurpose = false;
  std::int64_t _showCount = 0;
};

// A tile is the last child of its holder, and the holder's to destroy.
class RewardItemDisplayPrefabsProvider {
 public:
  using Tile = platform::Weak<RewardItemDisplay>;
  using BoosterModel = RewardItemDisplay::BoosterModel;

  void Inject(const ConsecutiveLoginContext& consecutiveLoginContext) {
    _consecutiveLoginContext = consecutiveLoginContext;
  }

  Tile CreateRewardItem(ClientRewardData reward, platform::Node& holder, RewardShowOptions options = {}) const;
  // It first shows what the reward would have been without.
  Tile CreateRewardItem(ClientRewardData reward, platform::Node& holder, BoosterModel boost) const;
  // Boosted by the player's streak of logins, if that is in force for its kind.
  Tile CreateRewardItemWithCharger(ClientRewardData reward, platform::Node& holder, bool alreadySetInData = true) const;
  std::vector<Tile> CreateRewardItems(std::span<const ClientRewardData> rewards, platform::Node& holder,
                                      std::span<const BoosterModel> boosts = {}, bool alreadySetInData = true) const;

 private:
  platform::Ptr<const ConsecutiveLoginContext> _consecutiveLoginContext;
};

}  // namespace client
