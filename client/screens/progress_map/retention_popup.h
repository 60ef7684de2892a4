// The rewards for returning on later days, one row for each day. Rewards that are due are claimed one after the other.
#pragma once

#include <map>

#include "client/contracts/run/run_notifications.h"
#include "client/integration/rewards/client_rewards.h"
#include "client/ui/states/state_animator.h"
#include "client/ui/windows/choice_popup.h"
#include "platform/scene/template.h"

namespace engine {
struct RetentionMilestoneDTO;
}

namespace client {

class RetentionMilestoneRewardContext;
class RewardItemDisplayPrefabsProvider;
class VxTextTemplate;

// Claimable means due and not yet claimed. NextToBeClaimable is the first row that isn't due, and
// Unclaimable stands for unclaimed rows further in the future.
enum class RetentionMilestoneRewardItemStateType : std::int32_t { Claimed, Claimable, Unclaimable, NextToBeClaimable };
// Lists the values in the order of their declaration. A new state has to be added here as well.
constexpr auto ValuesOf(RetentionMilestoneRewardItemStateType) {
  using enum RetentionMilestoneRewardItemStateType;
  return platform::Enumeration<Claimed, Claimable, Unclaimable, NextToBeClaimable>;
}

// What one row needs to draw itself. The popup builds these anew on each Sync and keeps none of
// them, apart from the Id of the first claimable one.
struct RetentionMilestoneRewardItemModel {
  platform::Guid Id;
  std::int32_t DayCount = 0;  // the number of whole days that must have passed
  engine::ConcreteRewards Rewards;
  // Without a value this would be Claimed, the first enumerator, so CreateAll sets it for each
  // row.
  RetentionMilestoneRewardItemStateType StateType{};
  // Not set together with Claimable, because CreateAll requires that the reward isn't due yet.
  bool IsDueTomorrow = false;

  // Sorted by day.
  static std::vector<RetentionMilestoneRewardItemModel> CreateAll(
      const std::vector<engine::RetentionMilestoneDTO>& milestones, std::int32_t daysPlayed);
};

// Adds nothing to the template but gives it a type of its own, which the row can name as a
// component.
class RetentionMilestoneRewardItemStateAnimator final : public StateAnimator<RetentionMilestoneRewardItemStateType> {};

// One day's row. It sends no claim itself but raises an event with the milestone's Id, and the
// popup does the rest.
class RetentionMilestoneRewardItem final : public platform::Component {
 public:
  struct Needs {
    const RewardItemDisplayPrefabsProvider& RewardTiles;
    const VarnholdResourceProvider& Resources;
  };
  // Must run before Show, which reads the needs to create the reward tiles.
  void Inject(const Needs& needs) { _needs = needs; }
  void Show(const RetentionMilestoneRewardItemModel& model);

  // Raised only while the reward can be claimed.
  platform::Event<platform::Guid> ClaimButtonClicked;

  static void Describe(platform::Description<RetentionMilestoneRewardItem>& type);

 private:
  platform::Weak<VxTextTemplate> _dayCountText;
  platform::Weak<platform::Button> _claimButton;
  platform::Weak<RetentionMilestoneRewardItemStateAnimator> _stateAnimator;
  platform::Weak<platform::Node> _rewardItemHolder;

  platform::Late<Needs> _needs;
  // Holds the click handler while the reward can be claimed and is empty otherwise. Show replaces
  // it.
  platform::Subscription _claiming;
};

class RetentionMilestoneRewardPopup final : public ChoicePopup {
 public:
  struct Needs {
    const RetentionMilestoneRewardContext& Retention;
    IMetaEngineBridge& MetaBridge;
    PlayerDataController& PlayerData;
  };
  void Inject(const Needs& needs) { _needs = needs; }
  platform::Task<> Converse();

  static void Describe(platform::Description<RetentionMilestoneRewardPopup>& type);

 private:
  void Sync();
  RetentionMilestoneRewardItem& RowOfDay(std::int32_t dayCount);
  platform::Task<> Claim(platform::Guid id);

  platform::Weak<VxTextTemplate> _daysPlayedText;
  platform::Weak<platform::Button> _thanksButton;
  platform::Weak<platform::Button> _claimButton;
  platform::Template<RetentionMilestoneRewardItem> _itemTemplate;
  platform::Weak<platform::Node> _retentionMilestoneRewardHolder;

  platform::Late<Needs> _needs;
  // The key is the number of required days, one less than the number the row displays.
  std::map<std::int32_t, platform::Weak<RetentionMilestoneRewardItem>> _rows;
  // Empty if nothing can be claimed. It decides which of the two buttons is visible.
  std::optional<platform::Guid> _firstClaimable;
  // Shared by the rows' buttons and the popup's button, so that one claim runs at a time.
  bool _isClaiming = false;
};

class RetentionMilestoneStep final : public IPopupStep {
 public:
  struct Needs {
    ScenesController& Scenes;
    const RetentionMilestoneRewardContext& Retention;
  };
  explicit RetentionMilestoneStep(const Needs& needs) : _needs(needs) {}

  PopupTurn Turn() const override { return PopupTurn::Entrance; }
  platform::Task<> TryShow(PopupMoment moment) override;

 private:
  // Set in the constructor, so unlike the components above, the step needs no later Inject.
  const Needs _needs;
};

}  // namespace client
