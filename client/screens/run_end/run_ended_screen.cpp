#include "client/screens/run_end/run_ended_screen.h"

#include "client/analytics/events/offers_exposure.h"
#include "client/contracts/screens/shop.h"
#include "client/integration/mirrors/player_data.h"
#include "client/integration/mirrors/visual_resource.h"
#include "client/screens/modifiers/show_timer.h"
#include "client/ui/rewards/reward_row.h"
#include "client/utils/async/pause.h"
#include "client/utils/audio/audio_link_manager.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "platform/async/application.h"
#include "platform/scene/component_type.h"

namespace client {

using platform::Task;

Task<WorldClearedResponseType> ShowRunFinishedScreen(ScenesController& scenes, RunEndedModel model) {
  return ShowAndWaitForResponseAndCloseScene<RunEndedScreenController>(scenes, SceneConsts::EndRunScreen,
                                                                       std::move(model));
}

void GoOnTo(WorldClearedResponseType destination, ScenesController& scenes, NavigationTabs tabs) {
  if (destination == WorldClearedResponseType::OpenShop) {
    ShowShopAndCloseNavBarScenes(scenes, AnalyticsOffersExposureSourceType::GameOverGoTo).Forget();
  } else if (destination == WorldClearedResponseType::OpenEquipment) {
    FindTab(tabs, NavigationButtonType::Equipment)->Show().Forget();
  }
}

void RunEndedScreenController::Describe(platform::Description<RunEndedScreenController>& type) {
  using C = RunEndedScreenController;
  type.Base<ControllerOfView>().Members<&C::_rewardsHolder, &C::_delayBeforeClose, &C::_delayBeforeNonDuplicableFly>();
}

Task<> RunEndedScreenController::SetData(RunEndedModel data, bool andActivate) {
  co_await MonoControllerWithResponse::SetData(std::move(data), andActivate);
  if (Data().IsVictory()) _needs->Modifiers.ResetTimer();
  PlayAndRespond().Forget();
}

Task<> RunEndedScreenController::ActivateInternal() {
  _needs->Audio.PlayAndHold(Data().IsVictory() ? AudioLinkType::VictoryMusicLoop : AudioLinkType::DefeatMusicLoop)
      .AddTo(UntilDeactivated());
  return MonoControllerWithResponse::ActivateInternal();
}

Task<> RunEndedScreenController::PlayAndRespond() {
  // Waits for a frame, because the answer can be received only when the activation has ended.
  co_await platform::Application::Loop().NextFrame(DestroyToken());
  auto destination = WorldClearedResponseType::PlayNormalGame;
  try {
    if (Data().IsVictory()) {
      co_await PlayWorldCompletedSequence();
    } else {
      destination = (co_await GetView().AwaitUserInput()).Destination;
    }
  } catch (const std::exception& error) {
    if (!IsDestroyed()) CrashlyticsBridge::LogException(error);
  }
  if (!IsDestroyed()) Response.OnNext(destination);
}

Task<> RunEndedScreenController::PlayWorldCompletedSequence() {
  _rewardsHolder->Add(Data().Rewards);
  co_await Pause(_delayBeforeNonDuplicableFly);
  co_await _rewardsHolder->FlyRewards(/*flyOnlyNotDoubleAble=*/true);

  GetView().ShowButtons();
  const RunEndedScreenView::Choice choice = co_await GetView().AwaitUserInput();
  GetView().HideButtons();
  // The counters rise only when the doubled currencies have flown to them.
  const platform::Hold counters = HoldShownValues(_needs->PlayerData.SoftCurrency(), _needs->PlayerData.HardCurrency());
  if (choice.DidWatchAdvert) co_await _rewardsHolder->MultiplyRewards({Data().Doubling.value()});
  co_await _rewardsHolder->FlyRewards();
  co_await Pause(_delayBeforeClose);
}

}  // namespace client
