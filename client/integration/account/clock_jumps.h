// Asks the engine to update the player as soon as the device's clock has been changed or the game has slept, because
// many things depend on the date, and the engine checks it only when asked. Part of the run's scene.
#pragma once

#include "platform/container/container.h"
#include "platform/core/date_time.h"
#include "platform/reactive/subscription.h"

namespace client {

class IMetaEngineBridge;

class ClockJumps final : public platform::IInitializable, public platform::IDisposable {
 public:
  struct Needs {
    IMetaEngineBridge& MetaBridge;
  };
  explicit ClockJumps(const Needs& needs) : _needs(needs) {}

  void Initialize() override;
  void Dispose() override { _checks.Dispose(); }

 private:
  const Needs _needs;
  platform::DateTime _beginning;
  platform::Subscription _checks;
};

}  // namespace client
