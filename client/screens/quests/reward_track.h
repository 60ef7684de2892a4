// The row of rewards for finished quests.
#pragma once

#include "client/screens/quests/quest_models.h"
#include "client/ui/rewards/reward_item_display.h"
#include "client/ui/states/state_animator.h"
#include "client/ui/text/text.h"
#include "platform/scene/template.h"
#include "platform/ui/input/slider.h"

namespace client {

// The look of a tile, chosen from the model's IsClaimed and IsCompleted.
enum class QuestRewardTrackStateType : std::int32_t { Claimed, ReadyToBeClaimed, NotClaimed };
// Repeats the values by hand, so a state added to the enum must be added here as well.
constexpr auto ValuesOf(QuestRewardTrackStateType) {
  using enum QuestRewardTrackStateType;
  return platform::Enumeration<Claimed, ReadyToBeClaimed, NotClaimed>;
}

// Gives this use of the template a type of its own, which can be registered as a component.
class QuestRewardTrackStateAnimator final : public StateAnimator<QuestRewardTrackStateType> {};

// One tile of the track. Inject has to come before Show and OnClaimSuccess, which both use
// `_needs`.
class QuestRewardTrackObjectiveView final : public platform::Component {
 public:
  // Holds references, so both providers must outlive the tile.
  struct Needs {
    const VarnholdResourceProvider& Resources;
    const RewardItemDisplayPrefabsProvider& RewardTiles;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  void Show(const QuestRewardTrackObjectiveModel& model);
  // Plays an animation. If the reward is a chest or medals, it flies to its tab.
  void OnClaimSuccess() const;

  static void Describe(platform::Description<QuestRewardTrackObjectiveView>& type);

 private:
  platform::Weak<RewardItemDisplay> _rewardItemDisplay;
  platform::Weak<QuestRewardTrackStateAnimator> _stateAnimator;
  // The parent of the particles that each claim creates from `_claimParticles`.
  platform::Weak<platform::Node> _particleArea;
  platform::Template<platform::Node> _claimParticles;

  // Empty until Inject, because the component exists before its needs are known.
  platform::Late<Needs> _needs;
};

class QuestRewardTrackView final : public platform::Component {
 public:
  // Leaves out entries if there are fewer tiles.
  void Show(const QuestRewardTrackModel& model);
  // `objective` is the position in the model's list; one beyond the tiles is ignored.
  void OnClaimSuccess(std::size_t objective) const;

  static void Describe(platform::Description<QuestRewardTrackView>& type);

 private:
  // Tile i shows entry i, so the tiles must be listed with the nearest reward first.
  std::vector<platform::Weak<QuestRewardTrackObjectiveView>> _objectives;
  // Takes the completed entries and their total, in this order.
  platform::Weak<VxTextTemplate> _rewardsAmount;
  platform::Weak<platform::Slider> _slider;
};

}  // namespace client
