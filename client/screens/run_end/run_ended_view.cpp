#include "client/screens/run_end/run_ended_view.h"

#include <algorithm>

#include "client/screens/run_end/stage_trail.h"
#include "client/state/adverts/ads_manager.h"
#include "client/ui/fader/ui_fader.h"
#include "client/ui/text/text.h"
#include "client/ui/windows/rolling_popup.h"
#include "platform/core/log.h"
#include "platform/scene/component_type.h"
#include "platform/ui/image.h"
#include "platform/ui/input/button.h"
#include "platform/ui/input/slider.h"
#include "platform/ui/localize.h"

namespace client {

namespace {

// A lost run counts as close if the player had this share of the toll.
constexpr double SoClose = 0.9;

double ShareOfTollPaid(const RunEndedModel& run) {
  return static_cast<double>(run.InGameCurrency) / std::max<double>(1, static_cast<double>(run.CurrentStageCost));
}

std::string TitleOf(const RunEndedModel& run) {
  if (run.IsInTutorial) return run.IsVictory() ? "RunEnd/Tutorial Victory" : "RunEnd/Tutorial Defeat";
  if (run.IsVictory()) return "RunEnd/Victory";
  return ShareOfTollPaid(run) >= SoClose ? "RunEnd/So Close" : "RunEnd/Defeat";
}

}  // namespace

void RunEndedScreenView::Describe(platform::Description<RunEndedScreenView>& type) {
  using V = RunEndedScreenView;
  type.Members<&V::_fader, &V::_runEndedStateAnimator, &V::_title, &V::_heroImage, &V::_worldText, &V::_stageNumberText,
               &V::_trail, &V::_bestStageNumberText, &V::_stageCurrencyText, &V::_stageProgressSlider, &V::_rewardsArea,
               &V::_continueButton, &V::_watchAdForDoubleRewardsButton, &V::_goToShopButton, &V::_goToRelicScreenButton,
               &V::_tutorialStageCurrencyText, &V::_tutorialStageCurrencyGoalText, &V::_objectsToHideOnTutorialDefeat,
               &V::_objectsToHideOnTutorialVictory>();
}

platform::Task<> RunEndedScreenView::SetDataInternal() {
  const RunEndedModel& run = GetModel();
  _title->SetTerm(TitleOf(run));
  _heroImage->SetPicture(run.HeroImage);
  _worldText->SetParams(run.WorldIndex + 1);
  _bestStageNumberText->SetParams(run.BestStage + 1);
  _stageNumberText->SetParams(run.CurrentStage + 1, run.StagesToClear);
  if (!run.IsVictory()) _trail->Show(run.StagesToClear, run.CurrentStage, run.HeroImage);
  _stageCurrencyText->SetParams(run.InGameCurrency, run.CurrentStageCost);
  _stageProgressSlider->SetValue(static_cast<float>(ShareOfTollPaid(run)));
  _runEndedStateAnimator->SetState(run.RunEndedScreenType);

  _rewardsArea->SetActive(!run.Rewards.empty());
  _watchAdForDoubleRewardsButton->GetNode().SetActive(run.IsVictory() && !run.Rewards.empty() && run.Doubling);
  _goToShopButton->GetNode().SetActive(!run.IsVictory() && run.HasChestsToOpen);
  _goToRelicScreenButton->GetNode().SetActive(!run.IsVictory() && run.RelicsToUpgrade);
  SyncTutorialView();
  co_return;
}

void RunEndedScreenView::SyncTutorialView() {
  const RunEndedModel& run = GetModel();
  _stageCurrencyText->GetNode().SetActive(!run.IsInTutorial);
  _tutorialStageCurrencyText->GetNode().SetActive(run.IsInTutorial);
  _tutorialStageCurrencyGoalText->GetNode().SetActive(run.IsInTutorial);
  if (!run.IsInTutorial) return;
  _tutorialStageCurrencyText->SetParams(run.InGameCurrency);
  _tutorialStageCurrencyGoalText->SetParams(run.CurrentStageCost);
  _rewardsArea->SetActive(false);
  for (const auto& node : run.IsVictory() ? _objectsToHideOnTutorialVictory : _objectsToHideOnTutorialDefeat)
    node->SetActive(false);
}

platform::Task<> RunEndedScreenView::Activate() {
  co_await View::Activate();
  _fader->DisplayImmediate();
  ChooseOnClick(*_continueButton, WorldClearedResponseType::PlayNormalGame);
  ChooseOnClick(*_goToShopButton, WorldClearedResponseType::OpenShop);
  ChooseOnClick(*_goToRelicScreenButton, WorldClearedResponseType::OpenEquipment);
  _watchAdForDoubleRewardsButton->Clicked.Add([this] { WatchRV().Forget(); }).AddTo(UntilDeactivated());
}

platform::Task<> RunEndedScreenView::Deactivate() {
  if (_fader) co_await RollUp(*_fader);
  co_await View::Deactivate();
}

void RunEndedScreenView::ChooseOnClick(platform::Button& button, WorldClearedResponseType destination) {
  button.Clicked.Add([this, destination] { _choice.Give({destination}); }).AddTo(UntilDeactivated());
}

platform::Task<> RunEndedScreenView::WatchRV() {
  if (std::exchange(_isWatching, true)) co_return;
  const platform::Hold watching([this] { _isWatching = false; });
  if (co_await _needs->Ads.TryShowAd(AdsManager::WorldClearRewardsMultiplayer)) {
    _choice.Give({.DidWatchAdvert = true});
  } else {
    platform::Log::Error("RunEndedScreenView: failed to show ad", this);
  }
}

}  // namespace client
