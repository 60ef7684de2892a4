/*
 * Plays a screen's appearance by enabling its animator, a reference that Describe exposes to the
 * component system so that the scene can fill it in.
 */
#include "client/run/machine/transition_context.h"

#include "platform/motion/animator.h"
#include "platform/scene/component_type.h"

namespace client {

void ScenesControllerTransitionAffect::ShowControllerTransitionEffect() { _animator->SetEnabled(true); }

void ScenesControllerTransitionAffect::Describe(platform::Description<ScenesControllerTransitionAffect>& type) {
  type.Members<&ScenesControllerTransitionAffect::_animator>();
}

}  // namespace client
