// The list of daily gifts, with the button that claims today's: `use: daily_rewards/page`. It needs no code in the
// scene that contains it.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "client/contracts/client_reward_data.h"
#include "client/ui/windows/choice_popup.h"

namespace platform {
class Animator;
class Button;
}  // namespace platform

namespace client {

class DailyBonusClientModel;
class EarnedPrizes;
class IEquipmentContext;
class IMetaEngineBridge;
class INotificationPermission;
class RewardItemDisplay;
class RewardItemDisplayPrefabsProvider;
class ScenesController;
class TopBarRequestsQueueController;
class VarnholdResourceProvider;
class VxTextTemplate;
struct ClientLocalNotificationConfig;

// One day of the list.
class DailyBonusDisplayUi final : public platform::Component {
 public:
  enum class State { Claimed, NextClaim, Regular };

  void SetDay(std::size_t day) const;  // counted from 1
  void SetState(State state) const;
  // Set `areCounted` if the player's copies include the rewards already.
  void ShowRewards(std::vector<ClientRewardData> rewards, bool areCounted) const;

  static void Describe(platform::Description<DailyBonusDisplayUi>& type);

 private:
  platform::Weak<platform::Animator> _animator;
  platform::Weak<VxTextTemplate> _dayText;
  platform::Weak<RewardItemDisplay> _reward;
};

class DailyBonusWindow final : public platform::Component {
 public:
  void Inject(const DailyBonusClientModel& model, IMetaEngineBridge& engineBridge,
              const VarnholdResourceProvider& resourceProvider, const RewardItemDisplayPrefabsProvider& rewardTiles,
              TopBarRequestsQueueController& topBar, const EarnedPrizes& prizes, const IEquipmentContext& relics,
              INotificationPermission& permission, const ClientLocalNotificationConfig& permissionConfig);

  static void Describe(platform::Description<DailyBonusWindow>& type);

 private:
  void OnEnable() override;
  void Start() override { ShowTrack().Forget(); }
  platform::Task<> ShowTrack();
  void Refresh() const;
  void OnClickedClaim();
  platform::Task<> ClaimBonus(std::size_t index);
  platform::Task<> RewardFlyA2B(std::vector<ClientRewardData> rewards, platform::Vector2 from);

  platform::Weak<platform::Button> _claimButton;
  platform::Weak<VxTextTemplate> _timerText;
  std::vector<platform::Weak<DailyBonusDisplayUi>> _bonuses;
  std::vector<platform::Weak<platform::Node>>
      _weeks;  // each contains a part of the days; only the one with the next gift is shown
  platform::Weak<platform::Animator> _openAnimator;
  float _flyDuration = 1;
  float _scaleDownDuration = 1;

  platform::Ptr<const DailyBonusClientModel> _model;
  platform::Ptr<IMetaEngineBridge> _engineBridge;
  platform::Ptr<const VarnholdResourceProvider> _resourceProvider;
  platform::Ptr<const RewardItemDisplayPrefabsProvider> _rewardTiles;
  platform::Ptr<TopBarRequestsQueueController> _topBar;
  platform::Ptr<const EarnedPrizes> _prizes;
  platform::Ptr<const IEquipmentContext> _relics;
  platform::Ptr<INotificationPermission> _permission;
  platform::Ptr<const ClientLocalNotificationConfig> _permissionConfig;
};

// The component on the root node of the scene that shows only the list.
class DailyBonusPopup final : public ChoicePopup {
 public:
  platform::Task<> Converse() { co_await NextChoice(); }
};

}  // namespace client
