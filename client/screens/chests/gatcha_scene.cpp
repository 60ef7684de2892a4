/*
 * Loads the chests' scene, runs it until the player leaves or no further chest is obtained, and
 * unloads it. Each round takes an opening that is already paid for, reveals it, asks for the
 * player's choice and lets NextChest turn that choice into the next opening; a null opening ends
 * the loop. Cancellation passes through the handlers here, while other exceptions are logged and
 * lead to the summary or to leaving.
 */
#include "client/screens/chests/gatcha_scene.h"

#include "client/analytics/events/offers_exposure.h"
#include "client/contracts/run/game_controller.h"
#include "client/contracts/screens/chests.h"
#include "client/infra/content/assets/shop_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/run/machine/run_end.h"
#include "client/screens/chests/end_sequence.h"
#include "client/screens/chests/gatcha_reveal.h"
#include "client/state/adverts/ads_manager.h"
#include "client/state/bars/top_bar_requests.h"
#include "client/state/heroes/heroes_data.h"
#include "client/state/tutorial/tutorial_global_events.h"
#include "client/ui/scenes/show_scene_as.h"
#include "client/utils/animation/awaitable_state.h"
#include "client/utils/audio/audio_link_manager.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "platform/async/application.h"
#include "platform/motion/animator.h"
#include "platform/scene/component_type.h"
#include "platform/scene/scenes.h"

namespace client {

using namespace platform;
using GatchaScene = GatchaSceneController;

namespace {

Task<> StartRunWithNewHero() {
  Scope& run = *TheScenes().Find(SceneConsts::Game);
  // Held until the new game has started. If it can't be taken, no run is started.
  const Hold end = run.Get<RunEnd>().Take();
  if (!end) co_return;
  co_await run.Get<IGameController>().StartNewGame({.ToHandleGameOver = true,
                                                    .Hero = run.Get<HeroesData>().GetHighestUnlockedHero(),
                                                    .IsRestartFromHeroCenterRestart = true});
}

Task<bool> ShowAndUnload(ScenesController& scenes, Guid chestId, bool onlyIfHasFree, bool isHeroUnlockedGiftChest) {
  // The scene is shown once at a time. A second request ends at once with false.
  if (scenes.GetLoadedSceneController(SceneConsts::GatchaScreen)) co_return false;
  const auto scene = co_await ShowSceneAs<GatchaScene>(scenes, SceneConsts::GatchaScreen);
  const auto lastChoice = co_await scene->TryOpenChest(chestId, onlyIfHasFree, isHeroUnlockedGiftChest);
  co_await scenes.UnloadScene(SceneConsts::GatchaScreen);
  // Comes after the unloading, so the run doesn't start under the chests' scene. It isn't awaited,
  // so the caller gets its answer without waiting for the run.
  if (lastChoice == GatchaEndActionResult::PlayNewHero) StartRunWithNewHero().Forget();
  co_return lastChoice.has_value();
}

}  // namespace

void GatchaScene::Describe(Description<GatchaScene>& type) {
  type.Base<SceneController>().Members<&GatchaScene::_screen, &GatchaScene::_reveal, &GatchaScene::_endSequence>();
}

GatchaScene::LastChoice GatchaScene::TryOpenChest(Guid chestId, bool onlyIfHasFree, bool isHeroChest) {
  try {
    // Comes before anything is shown, so a refused or failed first chest leaves the screen
    // inactive.
    Opening first = co_await _needs->PurchaseChest.TryPurchaseChest(*_needs->Resources.GetRelicChestAsset(chestId),
                                                                    onlyIfHasFree, isHeroChest);
    if (!first) co_return std::nullopt;
    // The top bar and the music last as long as this component, across all chests, and not just
    // for the first.
    _needs->TopBar.ShowResourcesOnly(*this, {TopBarItemType::Gem, TopBarItemType::Coins}, SettingsIcon::Shown)
        .AddTo(UntilDestroyed());
    _needs->Audio.PlayAndHold(AudioLinkType::GachaScreenMusicLoop).AddTo(UntilDestroyed());
    _screen->SetActive(true);
    const GatchaEndActionResult choice = co_await OpenOneAfterAnother(std::move(first));
    Animator& animator = *_screen->Get<Animator>();
    animator.SetTrigger("Leave");
    co_await *GetAwaitableFinishState(animator);
    co_return choice;
  } catch (const CancelledException&) {
    throw;
  } catch (const std::exception& error) {
    CrashlyticsBridge::LogException(error);
  }
  // Reached only after a logged failure. The active screen tells whether a first chest had been
  // shown: then it counts as Exit, otherwise as no choice. The node therefore has to be inactive
  // when the scene loads.
  co_return _screen->IsActive() ? std::optional(GatchaEndActionResult::Exit) : std::nullopt;
}

Task<GatchaEndActionResult> GatchaScene::OpenOneAfterAnother(Opening opening) {
  GatchaEndActionResult choice{};
  while (opening) {
    const Exposure exposure = ExposeNextChest(*opening);
    // Runs however the round ends, also by an exception. It captures copies, because the
    // assignment at the end of the loop replaces the opening while this hold still exists.
    const Hold whateverHappens([opening, exposure] {
      opening->Coins.Dispose();
      opening->ChestExperience.Dispose();
      if (exposure) exposure->Dispose();
    });
    co_await RevealRewards(opening);
    choice = co_await _endSequence->ShowEndSequence(opening);
    // Released before NextChest, which may take a new hold on the same counter for the next chest
    // while this round is still running.
    opening->Coins.Dispose();
    opening = co_await NextChest(choice, opening, exposure);
  }
  // The choice is returned even if it led to nothing: TryBuyAnother without enough gems ends the
  // loop and is still the result.
  co_return choice;
}

// If this fails, the summary still shows the rewards, because the player has them already.
Task<> GatchaScene::RevealRewards(Opening opening) {
  try {
    co_await _reveal->ShowGachaOpenSequence(*opening->ChestData, opening->Rewards);
  } catch (const CancelledException&) {
    throw;
  } catch (const std::exception& error) {
    CrashlyticsBridge::LogException(error);
  }
}

// While the player owns more of these chests, no other is offered.
GatchaScene::Exposure GatchaScene::ExposeNextChest(const GatchaOpenModel& opening) const {
  if (opening.HasAnotherChestToOpen()) return nullptr;
  const std::string name = opening.ChestData->NonLocalizedName();
  // Without a next price, the exposure reports the price of the chest just opened.
  return Make<AnalyticsOffersExposurePrepare>(
      _needs->Analytics, AnalyticsOffersExposureEvent(AnalyticsOffersExposureSourceType::ChestOpenWindowDiscountChest,
                                                      name, name, opening.NextPrice.value_or(opening.OriginalPrice)));
}

Task<GatchaScene::Opening> GatchaScene::NextChest(GatchaEndActionResult choice, Opening last, Exposure exposure) {
  using enum GatchaEndActionResult;
  if (choice == TryBuyAnother) co_return co_await _needs->PurchaseChest.TryPurchaseDiscountedChest(last, exposure);
  // An ad is shown only for WatchAd. If TryShowAd gives false, control falls through to the end,
  // as if the player had left.
  if (choice == OpenAnotherChest || (choice == WatchAd && co_await _needs->Ads.TryShowAd(AdvertPlacement))) {
    // A forced exit is passed as onlyIfHasFree, so then the chest can come only from the player's
    // stock and not cost gems.
    co_return co_await _needs->PurchaseChest.TryPurchaseChest(*last->ChestData, last->IsExitForced,
                                                              /*isHeroUnlockedGiftChest=*/false);
  }
  // The tutorial hears of the first chest only here, after the end sequence and when no other
  // chest follows.
  if (last->IsExitForced && last->FirstTimeOpenFreeUpgradePermaItemId) {
    _needs->TutorialEvents.OnFirstChestOpenedFinished(*last->FirstTimeOpenFreeUpgradePermaItemId);
  }
  co_return nullptr;
}

Task<bool> ShowGatchaScene(ScenesController& scenes, Guid chestId, bool onlyIfHasFree, bool isHeroUnlockedGiftChest) {
  // Runs in the application's lifetime, because the caller's scene may close meanwhile.
  const Lifetime::Entered application(Application::GetLifetime());
  // Not a coroutine: the task is created while the application's lifetime is entered, and the
  // caller then awaits it outside.
  return ShowAndUnload(scenes, chestId, onlyIfHasFree, isHeroUnlockedGiftChest);
}

}  // namespace client
