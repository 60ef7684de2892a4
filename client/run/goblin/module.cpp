/*
 * Connects the goblin feature to a run: it registers the feature's scene components and fills the
 * run's scope with the arrival view, the popup for a captured goblin, and one more game state
 * handler.
 */
#include "client/utils/module.h"

#include "client/contracts/run/board_surroundings.h"
#include "client/run/goblin/escaping_state_handler.h"
#include "client/run/goblin/goblin_appearance.h"
#include "client/run/goblin/goblin_screens.h"
#include "client/state/store/order_book.h"
#include "platform/scene/component_type.h"
#include "platform/scene/scenes.h"

namespace client {

using namespace platform;

namespace {

class CapturedGoblinScreen final : public ICapturedGoblinScreen {
 public:
  explicit CapturedGoblinScreen(ScenesController& scenes) : _scenes(scenes) {}

  Task<> ShowCaptured(engine::ConcreteRewards rewards) override {
    // The lambda keeps its own copy of the rewards. This method isn't a coroutine, so its
    // parameter is gone as soon as the task is returned.
    return LootGoblinScreensController::ShowGoblinScreen(
        _scenes, [rewards](LootGoblinScreensController& screens) { return screens.OpenCaptured(rewards); });
  }

 private:
  ScenesController& _scenes;
};

}  // namespace

extern const Module RunGoblinModule = {
    .RegisterTypes{
        [] { RegisterComponents<LootGoblinAppearAnimationController, LootGoblinScreensController, GoblinScreen>(); }},
    .InstallRun{[](Scope& run) {
      // The arrival view already exists in the run's scene, so the scope must be able to supply
      // that scene here.
      run.RegisterInstance<IGoblinArrival>(run.Get<Scene>().Find<LootGoblinAppearAnimationController>());
      run.Register<ICapturedGoblinScreen, CapturedGoblinScreen>();
      run.Append<IGameStateHandler, LootGoblinEscapingStateHandler>();
    }},
};

}  // namespace client
