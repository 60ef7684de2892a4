#pragma once

#include "platform/reactive/signal_bus.h"
#include "platform/scene/component.h"
#include "platform/ui/input/button.h"

namespace client {

// Fires a signal each time the button on its node is pressed. To use it in files, derive a class for each signal.
template <class Signal>
class SignalButton : public platform::Component {
 public:
  struct Needs {
    platform::SignalBus& Signals;
  };
  void Inject(const Needs& needs) { _needs = needs; }

 private:
  void Awake() override {
    GetNode()
        .template Get<platform::Button>()
        ->Clicked.Add([this] { _needs->Signals.template Fire<Signal>(); })
        .AddTo(UntilDestroyed());
  }

  platform::Late<Needs> _needs;
};

}  // namespace client
