#include "client/ui/controllers/response.h"
#include "client/ui/overlays/blur.h"
#include "client/ui/scenes/live_ops_templates.h"
#include "client/ui/scenes/loading_screen.h"
#include "client/ui/scenes/popups.h"
#include "client/ui/windows/rolling_popup.h"
#include "platform/device/input.h"
#include "platform/scene/component_type.h"
#include "tests/support/every_order.h"
#include "tests/support/toolkit_scene.h"

namespace client {
namespace {

using namespace platform;

struct TollView final : View<int> {};
struct TollController final : MonoControllerWithResponse<int, TollView, bool> {
  using MonoControllerWithResponse::Response;
};
struct TollQuestion final : RespondingPopupRoot<TollController> {};
struct TollNotice final : PopupRoot<TollController> {};
struct RollingNotice final : PopupRoot<DisplayStaticInfoController> {};

struct Navigation : ToolkitScene {
  Navigation() {
    RegisterComponents<TollView, TollController, TollQuestion, TollNotice, RollingNotice>();
    const std::string toll =
        "{monoController: toll, addBlurBGWhenSceneActivated: true}, children: [{name: toll, TollController: , "
        "TollView: }]}";
    TheAssets().Add("scenes/market/shop.yaml", "root: {TollQuestion: " + toll);
    TheAssets().Add("scenes/picker.yaml", "root: {TollNotice: " + toll);
    TheAssets().Add("scenes/rate_us_pop_up.yaml", R"(
root:
  RollingNotice: {monoController: notice}
  children:
    - {name: notice, CanvasGroup: , UiFader: , Animator: {states: {open: , closed: {when: Close}}},
       DisplayStaticInfoController: {view: self}, RollingPopupView: })");
    TheAssets().Add("scenes/lobby.yaml", "root: {name: headless}");
    TheScenes().StartGlobal([this](Scope& scope) {
      Blur = scope.Own<BlurTextureRequestController>();
      scope.RegisterInstance(*Blur);
      scope.RegisterInstance(scope.Own<LoadingScreenContext>());
      Navigator = scope.Own<ScenesController>();
    });
    Load("  GameEventSystemSingleton:\n  WhiteFader:\n  UiFader:\n  CanvasGroup:");
  }
  TollController& Toll() { return *Node::World().GetInChildren<TollController>(Inactive::Include); }

  Ptr<BlurTextureRequestController> Blur;
  Ptr<ScenesController> Navigator;
};

TEST_F(Navigation, APopupIsLoadedUnderALockAnswersAndGoes) {
  const Task<bool> pays = ShowAndWaitForResponseAndCloseScene<TollController>(*Navigator, SceneConsts::Shop, 3);
  EXPECT_TRUE(TheInput().IsLocked());
  EXPECT_FALSE(Navigator->Show(SceneConsts::Shop).Result());
  EXPECT_THAT(TakeErrors(), testing::Contains(testing::HasSubstr("Trying to load Shop")));
  RunFrames(3);
  EXPECT_TRUE(Navigator->IsAnyNavBarSceneOpened().Value() && Blur->ShouldBlurBackground().Value());
  Toll().Response.OnNext(true);
  RunFrames(2);
  EXPECT_TRUE(pays.Result());
  EXPECT_FALSE(Navigator->IsAnyNavBarSceneOpened().Value() || Blur->ShouldBlurBackground().Value());
  EXPECT_FALSE(TheScenes().IsLoaded("Shop") || TheInput().IsLocked());
}

TEST_F(Navigation, ASecondUnloadJoinsTheFirstAndAShowMeanwhileLoadsAnew) {
  const Task<> closed = ShowAndWaitForCloseScene<TollController>(*Navigator, "Picker", 3);
  RunFrames(3);
  const Task<> reset = Navigator->HardResetAll({});
  const Task<Weak<SceneController>> again = Navigator->Show("Picker");
  RunFrames(5);
  closed.Result();
  reset.Result();
  EXPECT_TRUE(again.Result()->IsActive());
}

TEST_F(Navigation, ASceneThatIsOnlyDeactivatedServesTheNextQuestion) {
  for (const bool answer : {true, false}) {
    const Task<bool> pays = ShowAndWaitForResponseAndDeactivateScene<TollController>(*Navigator, SceneConsts::Shop, 3);
    RunFrames(3);
    Toll().Response.OnNext(answer);
    EXPECT_EQ(pays.Result(), answer);
    EXPECT_TRUE(TheScenes().IsLoaded("Shop") && !Blur->ShouldBlurBackground().Value());
  }
}

TEST_F(Navigation, APopupThatClosesItselfStaysLoadedUntilTheLastWorkIsDone) {
  TaskSource<> work;
  const auto closed = ShowAndWaitForCloseScene<TollController>(*Navigator, "Picker", {}, [&] { return work.Task(); });
  RunFrames(3);
  EXPECT_THAT(TakeErrors(), testing::ElementsAre("toll Controller was enabled without data (toll)"));
  Toll().Deactivate().Forget();
  RunFrames(2);
  EXPECT_TRUE(TheScenes().IsLoaded("Picker"));
  work.Complete();
  RunFrames(2);
  EXPECT_FALSE(closed.Result() || TheScenes().IsLoaded("Picker"));
}

TEST_F(Navigation, EndingARunTakesItsPopupsAlongBehindTheCover) {
  const auto closed = ShowAndWaitForCloseSceneWithModel<TollController>(*Navigator, "Picker", 3);
  RunFrames(3);
  const Task<> ended = Navigator->UnloadGame();
  RunFrames(8);
  ended.Result();
  EXPECT_FALSE(closed.Result() || First<CanvasGroup>().Alpha() > 0);
  EXPECT_THAT(TakeErrors(),
              testing::ElementsAre("Closed NavigationBar without being loaded", "Closed TopBar without being loaded",
                                   "Closed Game without being loaded"));
}

TEST_F(Navigation, AFailedLoadLeavesNeitherCoverNorLockNorScene) {
  const Task<> shown = Navigator->Show(SceneConsts::Lobby);
  RunFrames(2);
  EXPECT_EQ(First<CanvasGroup>().Alpha(), 1);
  RunFrames(8);
  EXPECT_THROW(shown.Result(), Exception);
  EXPECT_FALSE(First<CanvasGroup>().Alpha() > 0 || TheInput().IsLocked() || TheScenes().IsLoaded("Lobby"));
}

TEST_F(Navigation, TheLoadingScreenStaysUntilTheLastTaskEndsEvenBadly) {
  TaskSource<> first, second;
  WithLoadingScreen(first.Task(), "first", TheScenes().Global().Get<LoadingScreenContext>()).Forget();
  const Task<> held = WithLoadingScreen(second.Task(), "second", TheScenes().Global().Get<LoadingScreenContext>());
  RunFrames(3);
  const Node& panel = TheScenes().Find("LoadingScreen")->Find<LoadingScreenView>().GetNode();
  first.Complete();
  EXPECT_TRUE(panel.IsActive());
  second.Fail(std::make_exception_ptr(Exception("Sunk")));
  EXPECT_THROW(held.Result(), Exception);
  EXPECT_FALSE(panel.IsActive());
}

Task<> EndOf(Task<> task) {
  try {
    co_await task;
  } catch (const Exception&) {
  }
}

TEST_F(Navigation, NoOrderOfOpeningAndClosingLeavesInputLockedOrACallerWaiting) {
  constexpr SceneName scene = "RateUsPopUp";
  std::vector<Task<>> callers;
  const auto open = [&] {
    // While the scene is loading, another request to open it is refused with an error.
    callers.push_back(EndOf(ShowAndWaitForCloseScene<DisplayStaticInfoController>(*Navigator, scene, {}, {})));
  };
  const auto close = [] {
    if (const auto notice = Node::World().GetInChildren<DisplayStaticInfoController>()) notice->Deactivate().Forget();
  };
  const auto settle = [&] {
    RunFrames(6);
    EXPECT_FALSE(TheInput().IsLocked());
    close();
    RunFrames(4);
    for (const Task<>& caller : std::exchange(callers, {})) EXPECT_TRUE(caller.IsCompleted());
    EXPECT_FALSE(Navigator->GetLoadedSceneController(scene) || TheInput().IsLocked());
    TakeErrors();
  };
  InEveryOrder({{"open", open},
                {"close", close},
                {"unload", [&] { callers.push_back(Navigator->UnloadScene(scene, /*logError=*/false)); }},
                {"frame", [&] { RunFrames(); }},
                {"wait", [&] { RunFrames(3); }}},
               5, settle);
}

TEST_F(Navigation, MessagesOfOneTemplateTakeTurnsAndAFailedOneAnswersNo) {
  const auto show = [&](SceneName scene) {
    return ShowLiveOpsTemplate(*Navigator, scene, [&, scene] {
      return ShowAndWaitForResponseAndCloseScene<TollController>(*Navigator, scene, 0);
    });
  };
  std::vector<Task<bool>> answers;
  for (int message = 0; message < 2; ++message) {
    answers.push_back(show(SceneConsts::Shop));
    RunFrames(3);
  }
  for (const Task<bool>& answer : answers) {
    RunFrames(5);
    EXPECT_FALSE(answer.IsCompleted());
    Toll().Response.OnNext(true);
    RunFrames(2);
    EXPECT_TRUE(answer.Result());
  }
  const Task<bool> misfit = show("Picker");
  RunFrames(3);
  EXPECT_FALSE(misfit.Result());
  EXPECT_THAT(TakeErrors(), testing::Contains(testing::HasSubstr("expected root")));
}

}  // namespace
}  // namespace client
