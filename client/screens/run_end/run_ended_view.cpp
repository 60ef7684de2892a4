#include "client/screens/run_end/run_ended_view.h"

#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/assets/world_assets.h"
#include "client/state/adverts/ads_manager.h"
#include "client/state/heroes/heroes_data.h"
#include "client/state/unlocks/unlock_progression.h"
#include "client/ui/fader/ui_fader.h"
#include "client/ui/text/terms/term.h"
#include "client/ui/text/text.h"
#include "client/ui/windows/rolling_popup.h"
#include "platform/core/log.h"
#include "platform/scene/component_type.h"
#include "platform/ui/image.h"
#include "platform/ui/input/button.h"
#include "platform/ui/input/slider.h"
#include "platform/ui/label.h"
#include "platform/ui/localize.h"

namespace client {

// The share of a toll from which on a lost run was a near thing.
constexpr double SoClose = 0.85;

void RunEndedScreenView::Describe(platform::Description<RunEndedScreenView>& type) {
  using V = RunEndedScreenView;
  type.Members<&V::_fader, &V::_runEndedStateAnimator, &V::_heroImage, &V::_worldText, &V::_nextWorldText,
               &V::_farewellText, &V::_nextHeroText, &V::_stageNumberText, &V::_bestStageNumberText,
               &V::_stageCurrencyText, &V::_stageProgressSlider, &V::_newBest, &V::_bestSpinText, &V::_bestEarner,
               &V::_earnerName, &V::_earnerPicture, &V::_earnedText, &V::_celebration, &V::_soClose, &V::_opensNow,
               &V::_rewardsArea, &V::_continueButton, &V::_continueLabel, &V::_watchAdForDoubleRewardsButton,
               &V::_goToShopButton, &V::_goToRelicScreenButton, &V::_tutorialStageCurrencyText,
               &V::_tutorialStageCurrencyGoalText, &V::_objectsToHideOnTutorialDefeat,
               &V::_objectsToHideOnTutorialVictory>();
}

platform::Task<> RunEndedScreenView::SetDataInternal() {
  const RunEndedModel& run = GetModel();
  _heroImage->SetPicture(run.HeroImage);
  _worldText->SetParams(run.WorldIndex + 1);
  _nextWorldText->GetNode().SetActive(!run.NextWorld.empty());
  _nextWorldText->SetParams(run.HeroName, run.NextWorldNumber, run.NextWorld);
  _farewellText->GetNode().SetActive(run.IsFarewell());
  _farewellText->SetParams(run.HeroName);
  _nextHeroText->GetNode().SetActive(static_cast<bool>(run.NextHero));
  if (run.NextHero) _nextHeroText->SetParams(run.NextHero->HeroAsset.Name());
  _stageCurrencyText->SetParams(run.InGameCurrency, run.CurrentStageCost);
  const double paid = static_cast<double>(run.InGameCurrency) / std::max<double>(1, run.CurrentStageCost);
  _stageProgressSlider->SetValue(static_cast<float>(paid));
  _soClose->GetNode().SetActive(paid >= SoClose);
  _soClose->SetParams(run.CurrentStageCost - run.InGameCurrency);
  std::string opensNow;
  for (const UnlockFeaturesType feature : run.OpensNow) {
    if (!opensNow.empty()) opensNow += ", ";
    opensNow += Term{"Rewards/Feature/" + platform::ToString(feature) + "/Name"}();
  }
  _opensNow->GetNode().SetActive(!opensNow.empty());
  _opensNow->SetParams(opensNow);
  _runEndedStateAnimator->SetState(run.RunEndedScreenType);
  // Other things come first after a victory, and in the tutorial.
  _continueLabel->SetTerm(run.IsVictory() || run.IsInTutorial ? "Code/Continue" : "RunEnd/Again");
  for (const auto& node : _celebration) node->SetActive(run.IsVictory() || run.IsNewBest);

  const bool showsRewards = !run.Rewards.empty() && !run.IsInTutorial;
  _rewardsArea->SetActive(showsRewards);
  _watchAdForDoubleRewardsButton->GetNode().SetActive(run.IsVictory() && !run.Rewards.empty() && run.Doubling);
  _goToRelicScreenButton->GetNode().SetActive(run.RelicsToUpgrade && !run.IsVictory());
  _goToShopButton->GetNode().SetActive(run.HasChestsToOpen && !run.IsVictory());
  ShowDeeds();
  SyncTutorialView();
  co_return;
}

void RunEndedScreenView::ShowDeeds() {
  const RunEndedModel& run = GetModel();
  _stageNumberText->SetParams(run.CurrentStage + 1);
  _newBest->SetActive(run.IsNewBest);
  _bestStageNumberText->SetParams(run.BestStage + 1);
  _bestStageNumberText->GetNode().Parent()->SetActive(!run.IsNewBest);
  _bestSpinText->SetParams(run.BestSpin);
  _bestSpinText->GetNode().Parent()->SetActive(run.BestSpin > 0);
  _bestEarner->SetActive(static_cast<bool>(run.BestEarner));
  if (!run.BestEarner) return;
  _earnerName->SetText(run.BestEarner->Name());
  _earnerPicture->SetPicture(run.BestEarner->Sprite());
  _earnedText->SetParams(run.EarnedByBest);
}

void RunEndedScreenView::SyncTutorialView() {
  const RunEndedModel& run = GetModel();
  _stageCurrencyText->GetNode().SetActive(!run.IsInTutorial);
  _tutorialStageCurrencyText->GetNode().SetActive(run.IsInTutorial);
  _tutorialStageCurrencyGoalText->GetNode().SetActive(run.IsInTutorial);
  if (!run.IsInTutorial) return;
  _tutorialStageCurrencyText->SetParams(run.InGameCurrency);
  _tutorialStageCurrencyGoalText->SetParams(run.CurrentStageCost);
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
  if (co_await _adverts->TryShowAd(AdsManager::WorldClearRewardsMultiplayer)) {
    _choice.Give({.DidWatchAdvert = true});
  } else {
    platform::Log::Error("RunEndedScreenView: failed to show ad", this);
  }
}

}  // namespace client
