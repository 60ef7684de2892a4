/*
 * Registers the animator and the particle system as components, both in one call.
 */
#include "platform/motion/module.h"

#include "platform/motion/animator.h"
#include "platform/motion/particles.h"
#include "platform/scene/component_type.h"

namespace platform {

void RegisterMotionComponents() { RegisterComponents<Animator, ParticleSystem>(); }

}  // namespace platform
