#pragma once

#include "platform/reactive/signal_bus.h"
#include "platform/scene/component.h"
#include "platform/ui/input/button.h"

namespace client {

// Fires a signal each time the button on its node is pressed. To use it in files, derive a class for each signal.
template <class Signal>
class SignalButton : public platform::Component {
 public:
  void Inject(platform::SignalBus& signalBus) { _signalBus = signalBus; }

 private:
  void Awake() override {
    GetNode()
        .template Get<platform::Button>()
        ->Clicked.Add([this] { _signalBus->Fire<Signal>(); })
        .AddTo(UntilDestroyed());
  }

  platform::Ptr<platform::SignalBus> _signalBus;
};

}  // namespace client
