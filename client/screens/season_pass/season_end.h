// The end of a season: rewards that the player hasn't claimed are claimed automatically and then shown.
#pragma once

#include "client/contracts/run/run_notifications.h"
#include "client/screens/season_pass/season_models.h"
#include "client/ui/states/state_animator.h"
#include "client/ui/windows/choice_popup.h"

namespace client {

class EngineNotificationsContainer;
class RewardItemDisplayPrefabsProvider;

enum class SeasonPassStateAnimatorState : std::int32_t { NoReward, HasReward };
constexpr auto ValuesOf(SeasonPassStateAnimatorState) {
  using enum SeasonPassStateAnimatorState;
  return platform::Enumeration<NoReward, HasReward>;
}

class SeasonPassEndPopupStateAnimator final : public StateAnimator<SeasonPassStateAnimatorState> {};

class SeasonPassEndPopupController final : public ChoicePopup {
 public:
  struct Needs {
    const RewardItemDisplayPrefabsProvider& RewardTiles;
  };
  void Inject(const Needs& needs) { _needs = needs; }
  platform::Task<> Converse(SeasonPassEndPopupModel model);

  static void Describe(platform::Description<SeasonPassEndPopupController>& type);

 private:
  platform::Weak<platform::Node> _rewardsHolder;
  platform::Weak<SeasonPassEndPopupStateAnimator> _endPopupStateAnimator;

  platform::Late<Needs> _needs;
};

// Handles one ended season at a time. If the engine refuses, tries again at the next opportunity.
class SeasonPassCoordinatorHandler final : public IPopupStep {
 public:
  struct Needs {
    EngineNotificationsContainer& Notifications;
    ScenesController& Scenes;
    IMetaEngineBridge& MetaBridge;
    PlayerDataController& PlayerData;
    const VarnholdResourceProvider& Resources;
  };
  explicit SeasonPassCoordinatorHandler(const Needs& needs) : _needs(needs) {}

  PopupTurn Turn() const override { return PopupTurn::First; }
  platform::Task<> TryShow(PopupMoment moment) override;

 private:
  const Needs _needs;
};

}  // namespace client
