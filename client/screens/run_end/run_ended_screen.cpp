#include "client/screens/run_end/run_ended_screen.h"

#include "client/screens/hero_unlocked/hero_unlocked.h"
#include "client/screens/heroes/play_requests.h"
#include "client/screens/modifiers/show_timer.h"
#include "client/screens/quests/harvest.h"
#include "client/screens/rewards/feature_pages.h"
#include "client/screens/rewards/new_features.h"
#include "client/state/heroes/heroes_data.h"
#include "client/ui/rewards/reward_row.h"
#include "client/utils/async/pause.h"
#include "client/utils/audio/audio_link_manager.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "platform/async/application.h"
#include "platform/scene/component_type.h"

namespace client {

using platform::Task;

Task<> ShowRunFinishedScreen(ScenesController& scenes, RunEndedModel model) {
  co_await ShowAndWaitForResponseAndCloseScene<RunEndedScreenController>(scenes, SceneConsts::EndRunScreen,
                                                                         std::move(model));
}

void RunEndedScreenController::Describe(platform::Description<RunEndedScreenController>& type) {
  using C = RunEndedScreenController;
  type.Base<ControllerOfView>().Members<&C::_rewardsHolder, &C::_delayBeforeClose, &C::_delayBeforeNonDuplicableFly>();
}

Task<> RunEndedScreenController::SetData(RunEndedModel data, bool andActivate) {
  co_await MonoControllerWithResponse::SetData(std::move(data), andActivate);
  if (GetView().OffersMore()) _rewardsHolder->Add(Data().Rewards);
  for (const UnlockFeaturesType feature : Data().OpensNow) _newFeatures->SetTold(feature);
  if (Data().IsVictory()) _showGameModifiersContext->ResetTimer();
  PlayAndRespond().Forget();
}

Task<> RunEndedScreenController::ActivateInternal() {
  _audioLink->PlayAndHold(Data().IsVictory() ? AudioLinkType::VictoryMusicLoop : AudioLinkType::DefeatMusicLoop)
      .AddTo(UntilDeactivated());
  // The tabs lead over this page and back.
  _scenes->IsAnyNavBarSceneOpened()
      .Skip(1)
      .Subscribe([this] { GetView().ShowWaiting(_models->Waiting()); })
      .AddTo(UntilDeactivated());
  GetView().ToCollect.Add([this] { Collect().Forget(); }).AddTo(UntilDeactivated());
  GetView()
      .ToRelics.Add([this] { FindTab(_tabs, NavigationButtonType::Equipment)->Show().Forget(); })
      .AddTo(UntilDeactivated());
  GetView().ToHero.Add([this](const OtherHero& hero) { SailWith(hero).Forget(); }).AddTo(UntilDeactivated());
  GetView()
      .ToFeature.Add([this](UnlockFeaturesType feature) { _featurePages->Show(feature).Forget(); })
      .AddTo(UntilDeactivated());
  return MonoControllerWithResponse::ActivateInternal();
}

Task<> RunEndedScreenController::Collect() {
  if (std::exchange(_isCollecting, true)) co_return;
  const platform::Hold collecting([this] { _isCollecting = false; });
  GetView().ShowMore(co_await _harvest->Collect(/*isListed=*/true));
  GetView().LetLeaveTheRest();
  GetView().ShowWaiting(_models->Waiting());
}

Task<> RunEndedScreenController::SailWith(OtherHero other) {
  const HeroVisualModel& hero = *other.Hero;
  if (!co_await ShowHeroUnlocked(*_scenes, hero.Hero)) co_return;
  co_await _playRequests->OnPlayHeroRequested(_playButtons->Create(hero.Hero, engine::GameModeType::Standard));
}

Task<> RunEndedScreenController::PlayAndRespond() {
  // Nobody listens for the answer until the activation is over.
  co_await platform::Application::Loop().NextFrame(DestroyToken());
  try {
    if (Data().IsVictory()) {
      co_await PlayWorldCompletedSequence();
    } else {
      co_await GetView().AwaitUserInput();
    }
  } catch (const std::exception& error) {
    if (!IsDestroyed()) CrashlyticsBridge::LogException(error);
  }
  if (!IsDestroyed()) Response.OnNext(WorldClearedResponseType::PlayNormalGame);
}

Task<> RunEndedScreenController::PlayWorldCompletedSequence() {
  co_await Pause(_delayBeforeNonDuplicableFly);
  co_await _rewardsHolder->FlyRewards(/*flyOnlyNotDoubleAble=*/true);
  // Nobody has to ask for a treasure that is won, but it doesn't open over a tab, nor over a hero's farewell.
  const bool asksFirst =
      Data().IsOldNews || GetView().OffersMore() || !Data().NextWorld || _scenes->IsAnyNavBarSceneOpened().Value();
  if (!asksFirst && _models->Waiting().Prizes > 0) co_await Collect();

  GetView().ShowButtons();
  const RunEndedScreenView::Choice choice = co_await GetView().AwaitUserInput();
  GetView().HideButtons();
  if (choice.DidWatchAdvert) {
    co_await _rewardsHolder->MultiplyRewards({Data().Doubling.value()});
    GetView().AskAgain();
    co_await GetView().AwaitUserInput();
    GetView().HideButtons();
  }
  co_await _rewardsHolder->FlyRewards();
  co_await Pause(_delayBeforeClose);
}

}  // namespace client
