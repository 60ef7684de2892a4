/*
 * Tells the platform which component types the booster screens use and adds their game state
 * handler to each run's scope. The two steps are separate lambdas, since types need no run while
 * the handler goes into the scope that is passed in.
 */
#include "client/utils/module.h"

#include "client/screens/boosters/boost_handler.h"
#include "client/screens/boosters/boost_sequence.h"
#include "client/screens/boosters/pack_opening.h"
#include "client/screens/boosters/pack_opening_view.h"
#include "client/utils/animation/awaitable_state.h"
#include "platform/container/scope.h"
#include "platform/scene/component_type.h"

namespace client {

// A const at namespace scope is private to its file by default, so `extern` is what lets other
// files link to this one.
extern const Module ScreensBoostersModule = {
    .RegisterTypes{[] {
      platform::RegisterComponents<BoosterPackOpeningController, BoosterPackOpeningView, BoosterPackStateAnimator,
                                   BoostSymbolSequenceController, BoostSymbolSequenceStateAnimator>();
      RegisterMarks<BoosterPackAnimationStateTypeAwaitableBehaviour>("BoosterPack.");
    }},
    .InstallRun{[](platform::Scope& run) { run.Append<IGameStateHandler, BoostSymbolInstancesInputStateHandler>(); }},
};

}  // namespace client
