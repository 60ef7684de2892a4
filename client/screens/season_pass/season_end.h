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
  void Inject(const RewardItemDisplayPrefabsProvider& prefabsProvider) { _prefabsProvider = prefabsProvider; }
  platform::Task<> Converse(SeasonPassEndPopupModel model);

  static void Describe(platform::Description<SeasonPassEndPopupController>& type);

 private:
  platform::Weak<platform::Node> _rewardsHolder;
  platform::Weak<SeasonPassEndPopupStateAnimator> _endPopupStateAnimator;

  platform::Ptr<const RewardItemDisplayPrefabsProvider> _prefabsProvider;
};

// Handles one ended season at a time. If the engine refuses, tries again at the next opportunity.
class SeasonPassCoordinatorHandler final : public IPopupStep {
 public:
  SeasonPassCoordinatorHandler(EngineNotificationsContainer& notificationsContainer, ScenesController& scenes,
                               IMetaEngineBridge& metaEngineBridge, PlayerDataController& playerData,
                               const VarnholdResourceProvider& resourceProvider)
      : _notificationsContainer(notificationsContainer),
        _scenes(scenes),
        _metaEngineBridge(metaEngineBridge),
        _playerData(playerData),
        _resourceProvider(resourceProvider) {}

  PopupTurn Turn() const override { return PopupTurn::First; }
  platform::Task<> TryShow(PopupMoment moment) override;

 private:
  EngineNotificationsContainer& _notificationsContainer;
  ScenesController& _scenes;
  IMetaEngineBridge& _metaEngineBridge;
  PlayerDataController& _playerData;
  const VarnholdResourceProvider& _resourceProvider;
};

}  // namespace client
