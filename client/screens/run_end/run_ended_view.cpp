#include "client/screens/run_end/run_ended_view.h"

#include <fmt/format.h>

#include "client/infra/content/assets/entity_assets.h"
#include "client/screens/run_end/haul.h"
#include "client/screens/run_end/run_deeds.h"
#include "client/screens/run_end/stage_trail.h"
#include "client/screens/run_end/way_onward.h"
#include "client/state/adverts/ads_manager.h"
#include "client/state/heroes/heroes_data.h"
#include "client/state/unlocks/unlock_progression.h"
#include "client/ui/descriptions/description_parser.h"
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

namespace {

// The share of a toll from which on a lost run was a near thing.
constexpr double SoClose = 0.9;
constexpr Term NewSymbols{"RunEnd/New Symbols"};
constexpr Term OpensTomorrow{"RunEnd/Opens Tomorrow"};
constexpr Term CoinsOf{"RunEnd/Coins Of"};
constexpr Term CoinsMissing{"RunEnd/Coins Missing"};
constexpr Term StarsAhead{"Stage/Stars Ahead"};
constexpr Term StarsElsewhere{"RunEnd/Stars Elsewhere"};

double ShareOfTollPaid(const RunEndedModel& run) {
  return static_cast<double>(run.InGameCurrency) / std::max<double>(1, run.CurrentStageCost);
}

bool WasClose(const RunEndedModel& run) {
  return !run.IsVictory() && !run.WasGivenUp && ShareOfTollPaid(run) >= SoClose;
}

// The season stands for its pages: after some days away, a line has no room for all.
std::vector<UnlockFeaturesType> WorthNaming(std::vector<UnlockFeaturesType> features) {
  using enum UnlockFeaturesType;
  if (std::ranges::count(features, SeasonPass) > 0)
    std::erase_if(features, [](auto feature) { return feature == DailyQuest || feature == Achievements; });
  return features;
}

std::string NameOf(UnlockFeaturesType feature) {
  return Term{"Rewards/Feature/" + platform::ToString(feature) + "/Name"}();
}

}  // namespace

void RunEndedScreenView::Describe(platform::Description<RunEndedScreenView>& type) {
  using V = RunEndedScreenView;
  type.Members<&V::_fader, &V::_runEndedStateAnimator, &V::_title, &V::_heroImage, &V::_worldText, &V::_wayOnward,
               &V::_stageNumberText, &V::_trail, &V::_bestStageNumberText, &V::_stageCurrencyText,
               &V::_stageProgressSlider, &V::_newBest, &V::_celebration, &V::_lesson, &V::_newSymbols, &V::_deeds,
               &V::_opened, &V::_openedFeature, &V::_opening, &V::_haul, &V::_rewardsArea, &V::_continueButtons,
               &V::_watchAdForDoubleRewardsButton, &V::_offersDoubling, &V::_collectButton, &V::_prizes,
               &V::_goToRelicScreenButton, &V::_otherHeroes, &V::_otherHero, &V::_tutorialStageCurrencyText,
               &V::_tutorialStageCurrencyGoalText, &V::_objectsToHideOnTutorialDefeat,
               &V::_objectsToHideOnTutorialVictory, &V::_news, &V::_story, &V::_gains, &V::_starsAhead>();
}

platform::Task<> RunEndedScreenView::SetDataInternal() {
  const RunEndedModel& run = GetModel();
  _title->SetTerm(Title());
  _heroImage->SetPicture(run.HeroImage);
  _worldText->SetParams(run.WorldIndex + 1);
  _wayOnward->Show(run);
  _deeds->Show(run);
  ShowStages();
  ShowPayment();
  _runEndedStateAnimator->SetState(run.RunEndedScreenType);
  for (const auto& button : _continueButtons)
    button->GetNode().Find("label")->Get<platform::Localize>()->SetTerm(WayOn());
  for (const auto& node : _celebration) node->SetActive((run.IsVictory() || run.IsNewBest) && !run.IsOldNews);

  ShowRewards();
  ShowOtherHeroes();
  ShowWaiting(run.Waiting);
  _gains->SetActive(run.Waiting.Prizes == 0);
  ShowWhatOpens();
  SyncTutorialView();
  if (run.IsOldNews) {
    for (const auto& node : _news) node->SetActive(false);
  }
  co_return;
}

bool RunEndedScreenView::OffersMore() const { return _watchAdForDoubleRewardsButton->GetNode().IsActiveSelf(); }

void RunEndedScreenView::ShowWaiting(WaitingAtHome waiting) {
  // One thing at a time: the tabs below say so too.
  const bool isOfferedMore = OffersMore();
  // Once the way on lies open, a trifle that a relic's new level has earned doesn't bar it again.
  const bool collects = !isOfferedMore && waiting.Prizes > 0 && !_isWayOpen;
  // It neither comes nor goes once the way on lies open, or its neighbours would slip below a finger.
  if (!_isWayOpen) _leadsToRelics |= waiting.RelicsToUpgrade;
  _isWayOpen = !isOfferedMore && !collects;
  _collectButton->GetNode().SetActive(collects);
  _continueButtons[0]->GetNode().SetActive(!collects);
  _continueButtons[1]->GetNode().SetActive(collects && _mayLeaveTheRest);
  _prizes->SetText(std::to_string(waiting.Prizes));
  _otherHeroes->SetActive(!collects && !GetModel().OtherHeroes.empty());
  _goToRelicScreenButton->GetNode().SetActive(!isOfferedMore && _leadsToRelics);
  _goToRelicScreenButton->GetNode().Find("icon")->SetActive(waiting.RelicsToUpgrade);
}

std::string RunEndedScreenView::Title() const {
  const RunEndedModel& run = GetModel();
  if (run.IsOldNews) return "RunEnd/Back Again";
  if (run.IsVictory()) return run.IsInTutorial ? "RunEnd/Tutorial Victory" : "RunEnd/Victory";
  return WasClose(run) ? "RunEnd/So Close" : "RunEnd/Defeat";
}

std::string RunEndedScreenView::WayOn() const {
  const RunEndedModel& run = GetModel();
  if (run.IsVictory() && run.NextWorld) return run.IsInTutorial ? "RunEnd/First Run" : "RunEnd/Onward";
  // Other things come first after the last world, and between the tutorial's runs.
  return run.IsVictory() ? "Code/Continue" : "RunEnd/Again";
}

void RunEndedScreenView::ShowStages() {
  const RunEndedModel& run = GetModel();
  _stageNumberText->SetParams(run.CurrentStage + 1, run.StagesToClear);
  if (!run.IsVictory()) _trail->Show(run.StagesToClear, run.CurrentStage, run.HeroImage, run.ChestsOnTheWay);
  _newBest->SetActive(run.IsNewBest);
  _bestStageNumberText->SetParams(run.BestStage + 1);
  _bestStageNumberText->GetNode().Parent()->SetActive(!run.IsNewBest && run.BestStage > run.CurrentStage);
}

void RunEndedScreenView::ShowPayment() {
  const RunEndedModel& run = GetModel();
  const std::int64_t missing = run.CurrentStageCost - run.InGameCurrency;
  _stageCurrencyText->SetText(WasClose(run) ? CoinsMissing(missing, run.CurrentStageCost)
                                            : CoinsOf(run.InGameCurrency, run.CurrentStageCost));
  _stageProgressSlider->SetValue(static_cast<float>(ShareOfTollPaid(run)));
  _lesson->GetNode().SetActive(!run.Lesson.empty());
  _lesson->SetText(_descriptions->ParseDescription(run.Lesson));
}

void RunEndedScreenView::ShowRewards() {
  const RunEndedModel& run = GetModel();
  const bool isDoubled = _offersDoubling && run.IsVictory() && !run.Rewards.empty() && run.Doubling;
  _rewardsArea->SetActive(isDoubled);
  _watchAdForDoubleRewardsButton->GetNode().SetActive(isDoubled);
  _haul->Add(run.Brought);
  _starsAhead->GetNode().SetActive(run.NextStageWithStars.has_value());
  const std::int32_t stage = run.NextStageWithStars.value_or(0);
  const auto findsSooner = [stage](const OtherHero& other) { return other.StagesCleared + 1 < stage; };
  const auto sooner = std::ranges::find_if(run.OtherHeroes, findsSooner);
  _starsAhead->SetText(sooner == run.OtherHeroes.end() ? StarsAhead(stage)
                                                       : StarsElsewhere(stage, sooner->Hero->HeroAsset.Name()));
}

void RunEndedScreenView::ShowMore(const ClientRewards& brought) {
  _gains->SetActive(true);
  if (GetModel().IsOldNews) return;
  // A won run's gifts are there at once, and its best spin is still to be read beside them.
  if (!GetModel().IsVictory()) {
    for (const auto& node : _story) node->SetActive(false);
  }
  _haul->Add(brought);
}

void RunEndedScreenView::ShowWhatOpens() {
  const RunEndedModel& run = GetModel();
  // Also on another day, which may have brought it.
  _opened->SetActive(!run.OpensNow.empty());
  for (const UnlockFeaturesType feature : WorthNaming(run.OpensNow)) {
    platform::Button& way = _openedFeature.Instantiate(*_opened->Find("ways"));
    way.GetNode().Find("label")->Get<platform::Label>()->SetText(NameOf(feature));
    way.Clicked.Add([this, feature] { ToFeature.SafeInvoke(feature); }).AddTo(UntilDeactivated());
  }

  std::vector<std::string> tomorrow;
  for (const UnlockFeaturesType feature : WorthNaming(run.OpensTomorrow)) tomorrow.push_back(NameOf(feature));
  if (!run.GiftOfTomorrow.empty()) tomorrow.push_back(run.GiftOfTomorrow);
  _opening->GetNode().SetActive(run.OpensNow.empty() && !tomorrow.empty() && !run.IsOldNews);
  _opening->SetText(OpensTomorrow(fmt::format("{}", fmt::join(tomorrow, ", "))));

  constexpr std::size_t FitBesideTheWords = 4;
  std::string pictures = run.NewSymbols.size() > FitBesideTheWords ? "\n" : " ";
  for (const auto symbol : run.NewSymbols) pictures += "<#" + symbol->NonLocalizedName() + "> ";
  _newSymbols->GetNode().SetActive(!run.NewSymbols.empty() && !run.IsOldNews);
  _newSymbols->SetText(_descriptions->ParseDescription(NewSymbols(pictures)));
}

void RunEndedScreenView::ShowOtherHeroes() {
  for (const OtherHero& other : GetModel().OtherHeroes) {
    platform::Button& button = _otherHero.Instantiate(*_otherHeroes);
    const HeroAsset& hero = other.Hero->HeroAsset;
    button.GetNode().Find("icon")->Get<platform::Image>()->SetPicture(hero.Sprite());
    button.GetNode().Find("new")->SetActive(other.IsNew);
    button.Clicked.Add([this, other] { ToHero.SafeInvoke(other); }).AddTo(UntilDeactivated());
  }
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
  for (const auto& button : _continueButtons)
    button->Clicked.Add([this] { _choice.Give({}); }).AddTo(UntilDeactivated());
  _collectButton->Clicked.Add([this] { ToCollect.SafeInvoke(); }).AddTo(UntilDeactivated());
  _goToRelicScreenButton->Clicked.Add([this] { ToRelics.SafeInvoke(); }).AddTo(UntilDeactivated());
  _watchAdForDoubleRewardsButton->Clicked.Add([this] { WatchRV().Forget(); }).AddTo(UntilDeactivated());
}

platform::Task<> RunEndedScreenView::Deactivate() {
  if (_fader) co_await RollUp(*_fader);
  co_await View::Deactivate();
}

void RunEndedScreenView::AskAgain() {
  _choice.Reset();
  _watchAdForDoubleRewardsButton->GetNode().SetActive(false);
  ShowButtons();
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
