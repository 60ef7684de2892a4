// One achievement, with its progress to the next tier and that tier's rewards, a button for claiming them, or a sign
// that all tiers are done.
#pragma once

#include <functional>

#include "client/state/quests/achievement_context.h"
#include "client/ui/rewards/reward_item_display.h"
#include "client/ui/states/state_animator.h"
#include "client/ui/text/text.h"
#include "platform/ui/image.h"
#include "platform/ui/input/button.h"
#include "platform/ui/input/slider.h"

namespace client {

class DescriptionParser;

enum class AchievementRowViewState : std::int32_t { InProgress, Claimable, MaxedOutAndClaimed, ClaimAnimationPlaying };
constexpr auto ValuesOf(AchievementRowViewState) {
  using enum AchievementRowViewState;
  return platform::Enumeration<InProgress, Claimable, MaxedOutAndClaimed, ClaimAnimationPlaying>;
}

class AchievementRowStateAnimator final : public StateAnimator<AchievementRowViewState> {};

struct AchievementRowModel {
  AchievementClientDto Entry;
  bool HasFinishedMaxLevelAndClaimed = false;

  static AchievementRowModel Create(AchievementClientDto entry, std::int32_t maxAchievementLevel);
  // If there is no target, this is 1 for any progress and below 0 for none.
  float Ratio() const;
  // The order is: claimable achievements, finished ones, those nearest to their target, those with higher tiers.
  bool StandsBefore(const AchievementRowModel& other) const;
};

class AchievementRowView final : public platform::Component {
 public:
  struct Needs {
    const RewardItemDisplayPrefabsProvider& RewardTiles;
    const VarnholdResourceProvider& Resources;
    DescriptionParser& Descriptions;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  void Show(const AchievementRowModel& model);
  // Raised at most once after each Show.
  platform::Event<> ClaimClicked;
  // The tiles leave the row at once. This ends when they have disappeared.
  platform::Task<> FlyRewards(platform::Node& holderDuringFlight);

  static void Describe(platform::Description<AchievementRowView>& type);

 private:
  void Awake() override;

  platform::Weak<platform::Image> _medalImage;
  std::vector<platform::Weak<platform::Node>> _tierMarks;
  platform::Weak<AlreadyLocalizedVxText> _medalName;
  platform::Weak<AlreadyLocalizedVxText> _descriptionText;
  platform::Weak<VxTextTemplate> _progressText;
  platform::Weak<platform::Slider> _progressSlider;
  platform::Weak<platform::Node> _rewardsHolder;
  platform::Weak<platform::Button> _claimButton;
  platform::Weak<AchievementRowStateAnimator> _stateAnimator;

  platform::Late<Needs> _needs;
  std::vector<platform::Weak<RewardItemDisplay>> _tiles;
};

}  // namespace client
