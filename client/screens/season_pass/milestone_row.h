// One milestone of the season: its number, the progress to the next, and its free and premium rewards.
#pragma once

#include <functional>

#include "client/screens/season_pass/season_models.h"
#include "client/ui/rewards/reward_item_display.h"
#include "client/ui/states/state_animator.h"

namespace platform {
class Slider;
}

namespace client {

class IEquipmentContext;

enum class SeasonPassMilestoneItemAnimatorStateType : std::int32_t { Locked, Claimable, Claimed, NotReachedYet };
constexpr auto ValuesOf(SeasonPassMilestoneItemAnimatorStateType) {
  using enum SeasonPassMilestoneItemAnimatorStateType;
  return platform::Enumeration<Locked, Claimable, Claimed, NotReachedYet>;
}

class SeasonPassMilestoneItemAnimatorState final : public StateAnimator<SeasonPassMilestoneItemAnimatorStateType> {
 public:
  static SeasonPassMilestoneItemAnimatorStateType GetStateType(engine::MilestoneRewardStateType state,
                                                               bool isBoughtPremiumPass);
};

enum class SeasonPassMilestoneRowAnimatorStateType : std::int32_t { Highlighted, NotHighlighted };
constexpr auto ValuesOf(SeasonPassMilestoneRowAnimatorStateType) {
  using enum SeasonPassMilestoneRowAnimatorStateType;
  return platform::Enumeration<Highlighted, NotHighlighted>;
}

class SeasonPassMilestoneRowAnimatorState final : public StateAnimator<SeasonPassMilestoneRowAnimatorStateType> {};

class SeasonPassMilestoneItemView final : public platform::Component {
 public:
  struct Needs {
    const IEquipmentContext& Equipment;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  void Show(const SeasonPassMilestoneItemModel& model) const;
  platform::Button& ClaimButton() const { return *_claimButton; }

  static void Describe(platform::Description<SeasonPassMilestoneItemView>& type);

 private:
  bool IsAlreadySetInData(const SeasonPassMilestoneItemModel& model) const;

  platform::Weak<SeasonPassMilestoneItemAnimatorState> _animatorState;
  platform::Weak<platform::Button> _claimButton;
  platform::Weak<platform::Node> _ifFirstTimeSeenArea;
  platform::Weak<RewardItemDisplay> _rewardItemDisplay;
  platform::Weak<platform::Label> _purpose;

  platform::Late<Needs> _needs;
};

class SeasonPassMilestoneRowView final : public platform::Component {
 public:
  using OnClaim = std::function<void(SeasonPassMilestoneType tier)>;

  void Show(const SeasonPassMilestoneRowModel& model, OnClaim onClaim);

  static void Describe(platform::Description<SeasonPassMilestoneRowView>& type);

 private:
  void Awake() override;

  platform::Weak<SeasonPassMilestoneItemView> _freeMilestoneItem;
  platform::Weak<SeasonPassMilestoneItemView> _premiumMilestoneItem;
  platform::Weak<AlreadyLocalizedVxText> _seasonPassMilestoneNumberText;
  platform::Weak<SeasonPassMilestoneRowAnimatorState> _stateAnimator;
  platform::Weak<platform::Slider> _fillSlider;
  OnClaim _onClaim;
};

}  // namespace client
