/*
 * Ties the run's animations into the program in two steps. RegisterTypes makes the components and
 * leaf classes known, which has to happen before scenes or animation files that name them are
 * read. InstallRun then takes the two scene components from the run's scene and registers them,
 * together with the AnimationStage through which leaves reach them.
 */
#include "client/utils/module.h"

#include "client/run/animation/board_animations.h"
#include "client/run/animation/effects_controller.h"
#include "client/run/animation/leaves.h"
#include "platform/scene/component_type.h"
#include "platform/scene/scenes.h"

namespace client {

// A const at namespace scope is local to its file by default; `extern` makes it visible to others.
extern const Module RunAnimationModule = {
    .RegisterTypes{[] {
      platform::RegisterComponents<EffectsController, ItemContainerHideForSymbolAnimation>();
      platform::RegisterTypes<BoardAnimations>();
      RegisterAnimationParts();
      RegisterMotionLeaves();
      RegisterCueLeaves();
      RegisterTemplateLeaves();
      RegisterChanceLeaves();
    }},
    .InstallRun{[](platform::Scope& run) {
      // The scope must already hold the run's scene, with both components in it.
      const platform::Scene& scene = run.Get<platform::Scene>();
      run.RegisterInstance(scene.Find<EffectsController>());
      run.RegisterInstance(scene.Find<ItemContainerHideForSymbolAnimation>());
      run.Register<AnimationStage>();
    }},
};

}  // namespace client
