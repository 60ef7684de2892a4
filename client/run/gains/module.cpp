/*
 * Makes the gain components known as types and, for each run, binds those that stand in the scene,
 * two pools of displays and the implementation behind IShowGainsImplementation.
 */
#include "client/utils/module.h"

#include "client/run/gains/gain_summary_display.h"
#include "client/run/gains/gains_display_controller.h"
#include "client/run/gains/gains_item_display.h"
#include "client/run/gains/show_gains.h"
#include "client/ui/scenes/scenes_controller.h"
#include "platform/scene/component_type.h"
#include "platform/scene/scenes.h"

namespace client {

using namespace platform;

// A const at namespace scope is private to its file unless it is declared extern, and other files
// could not link to it.
extern const Module RunGainsModule = {
    .RegisterTypes{[] {
      RegisterComponents<GainsItemDisplay, GainsItemDisplayController, CoinGainDisplay, GainsDisplayController,
                         GainDisplayVibrator, GainSummaryDisplay>();
    }},
    .InstallRun{[](Scope& run) {
      // The scene itself comes from the run's scope, so it has to be registered there before.
      const Scene& scene = run.Get<Scene>();
      run.RegisterInstance(scene.Find<GainsItemDisplayController>());
      run.RegisterInstance(scene.Find<GainsDisplayController>());
      run.RegisterInstance(scene.Find<GainSummaryDisplay>());
      RegisterPool(run, Template<GainsItemDisplay>("run/gains/gain_item"), {.InitialSize = 8, .Group = "Gains"});
      RegisterPool(run, Template<CoinGainDisplay>("run/gains/coin_gain"), {.InitialSize = 12, .Group = "Gains"});
      run.RegisterAs<ShowGainsImplementation, IShowGainsImplementation>();
    }},
};

}  // namespace client
