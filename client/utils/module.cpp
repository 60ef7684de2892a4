#include "client/utils/module.h"

#include "client/utils/animation/animator_helpers.h"
#include "client/utils/animation/awaitable_state.h"
#include "client/utils/animation/simple_animations.h"
#include "client/utils/pools/object_pool.h"
#include "platform/scene/component_type.h"

namespace client {

using platform::RegisterComponents;
using platform::RegisterTypes;

void RegisterUtilityComponents() {
  // animation/
  RegisterTypes<AnimatorOneBehaviourAwaitableStateMachineBehaviour, StartAnimationFromBehaviour>();
  RegisterMarks<AnimatorOneBehaviourAwaitableStateMachineBehaviour>("");
  RegisterComponents<EnableAwareAnimator, SkeletonResetOnEnable, ScalePulsator, PendulumAnimationController,
                     BounceAnimationController, PulseAnimationController, Rotator, RotatorController, Tilter,
                     TilterController, TilterAnimator, RandomPointsInCircleProvider>();

  // pools/
  RegisterComponents<SimplePoolableObject>();
}

}  // namespace client
