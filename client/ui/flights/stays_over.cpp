/*
 * Looks up the newest target for its place in each late update and moves there; without a target,
 * the node isn't moved.
 */
#include "client/ui/flights/stays_over.h"

#include "platform/scene/component_type.h"

namespace client {

void StaysOver::LateUpdate() {
  if (const platform::Weak<Targetable> place = _needs->Targets.GeFlyTarget(_place))
    GetNode().SetPosition(place->ScreenPosition());
}

void StaysOver::Describe(platform::Description<StaysOver>& type) {
  type.Members<&StaysOver::_place>().Tagged(platform::Shorthand{"_place"});
}

}  // namespace client
