/*
 * Opens the heroes' scene and switches it between two views, the selection and the page of one
 * hero. Opening loads the scene and then hands the model to its controller, which keeps it to
 * choose the selection's navigation button. Both views request their button through one disposal
 * list, so a new request replaces the former. The tab's task ends once the scene is open, while
 * ShowHeroCenterUntilClose also waits until it is unloaded.
 */
#include "client/screens/heroes/hero_center.h"

#include "client/integration/mirrors/game_data.h"
#include "client/screens/heroes/hero_page.h"
#include "client/state/bars/return_back.h"
#include "client/state/bars/top_bar_requests.h"
#include "client/state/heroes/heroes_visual_context.h"
#include "client/ui/scenes/show_scene_as.h"
#include "client/utils/animation/awaitable_state.h"
#include "platform/scene/component_type.h"

namespace client {

using namespace platform;

namespace {

constexpr const char* HeroCenterKey = "HeroCenter";

Task<> OpenHeroCenter(ScenesController& scenes, HeroCenterModel model) {
  const auto center = co_await ShowSceneAs<HeroCenterController>(scenes, SceneConsts::HeroCenter);
  center->Open(model);
}

}  // namespace

Task<> ShowHeroCenterUntilClose(ScenesController& scenes, HeroCenterModel model) {
  co_await OpenHeroCenter(scenes, model);
  co_await scenes.WaitUntilSceneIsUnloaded(SceneConsts::HeroCenter);
}

Task<> HeroCenterTab::Show() { return OpenHeroCenter(_needs.Scenes, {.ShowNavBar = true}); }

void HeroCenterInstaller::InstallBindings(Scope& scope) {
  HeroesVisualContext::CreateAndInstall(scope, {.InitialHero = scope.Get<GameDataController>().CurrentHero()});
}

void HeroCenterController::Describe(Description<HeroCenterController>& type) {
  type.Base<SceneController>()
      .Members<&HeroCenterController::_heroSelection, &HeroCenterController::_heroPage,
               &HeroCenterController::_heroCenterSceneAnimator>();
}

void HeroCenterController::Open(HeroCenterModel model) {
  // Must be stored before ShowHeroSelections, which reads ShowNavBar from it.
  _model = model;
  _needs->TopBar
      .ShowPlayerLevelWithProgressBar(*this, {TopBarItemType::PlayerLevel}, SettingsIcon::Shown,
                                      /*isInTutorial=*/false)
      .AddTo(UntilDeactivated());
  // The button is replaced at each change of view, so it has a disposal list of its own. This hold
  // withdraws whichever button is left at deactivation.
  Hold([this] { _returnBackButtonDisposable.DisposeItemsAndClear(); }).AddTo(UntilDeactivated());
  ShowHeroSelections();
}

void HeroCenterController::ShowHeroSelections() {
  _heroPage->Hide();
  _heroSelection->SetActive(true);
  RequestReturnBack(_model.ShowNavBar ? ReturnBackButtonModel::CreateNavBarSceneOpen(
                                            HeroCenterKey, *this, "Code/Hero_Center", [this] { Close().Forget(); })
                                      : ReturnBackButtonModel::CreateHideNavBar(HeroCenterKey, *this));
}

void HeroCenterController::ShowHeroPage() {
  _heroSelection->SetActive(false);
  _heroPage->Show(_needs->ShownHero.VisualSelectedHero().Value());
  RequestReturnBack(ReturnBackButtonModel::CreateReturnBack(HeroCenterKey, *this, [this] { ShowHeroSelections(); }));
}

void HeroCenterController::RequestReturnBack(ReturnBackButtonModel button) {
  // The former button goes first, so that two requests under the same key don't stand side by
  // side.
  _returnBackButtonDisposable.DisposeItemsAndClear();
  _needs->NavigationBar.Request(std::move(button)).AddTo(_returnBackButtonDisposable);
}

Task<> HeroCenterController::Close() {
  // The scene is unloaded only after the animator's exit state has been awaited. Unloading at once
  // would cut the animation off.
  _heroCenterSceneAnimator->SetTrigger("Exit");
  co_await *GetAwaitableExitState(*_heroCenterSceneAnimator);
  co_await _needs->Scenes.UnloadScene(SceneConsts::HeroCenter, /*logError=*/false);
}

}  // namespace client
