/*
 * Raises the event before the subclass hook on enabling and disabling, but after it on
 * destruction, then drops all handlers.
 */
#include "client/utils/scene/behaviour.h"

namespace client {

void VxBehaviour::OnEnable() {
  Enabled.Invoke(*this);
  OnEnabled();
}

void VxBehaviour::OnDisable() {
  Disabled.Invoke(*this);
  OnDisabled();
}

void VxBehaviour::OnDestroy() {
  OnDestroyed();
  Destroyed.Invoke(*this);
  Destroyed.RemoveAll();
  Disabled.RemoveAll();
  Enabled.RemoveAll();
}

}  // namespace client
