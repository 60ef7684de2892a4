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
  struct Needs {
    const DailyBonusClientModel& DailyBonus;
    IMetaEngineBridge& MetaBridge;
    const VarnholdResourceProvider& Resources;
    const RewardItemDisplayPrefabsProvider& RewardTiles;
    TopBarRequestsQueueController& TopBar;
    const EarnedPrizes& Prizes;
    const IEquipmentContext& Equipment;
    INotificationPermission& Permission;
    const ClientLocalNotificationConfig& PermissionConfig;
  };
  void Inject(const Needs& needs) { _needs = needs; }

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

  platform::Late<Needs> _needs;
};

// The component on the root node of the scene that shows only the list.
class DailyBonusPopup final : public ChoicePopup {
 public:
  platform::Task<> Converse() { co_await NextChoice(); }
};

}  // namespace client
