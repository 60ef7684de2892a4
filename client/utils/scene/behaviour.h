// A component that raises events when it wakes, starts or is destroyed. If a handler throws, the remaining steps are
// skipped.
#pragma once

#include "platform/reactive/event.h"
#include "platform/scene/component.h"

namespace client {

class VxBehaviour : public platform::Component {
 public:
  platform::Event<VxBehaviour&> Destroyed;
  platform::Event<VxBehaviour&> Disabled;
  platform::Event<VxBehaviour&> Enabled;

 protected:
  virtual void OnDestroyed() {}
  virtual void OnEnabled() {}
  virtual void OnDisabled() {}

 private:
  void OnEnable() final;
  void OnDisable() final;
  void OnDestroy() final;
};

}  // namespace client
