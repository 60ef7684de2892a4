// Asks the engine to update the player when a day begins, and as soon as the device's clock has been changed or the
// game has slept, because many things depend on the date, and the engine checks it only when asked.
#pragma once

#include "platform/container/container.h"
#include "platform/core/date_time.h"
#include "platform/reactive/subscription.h"

namespace client {

class ClientTimeProvider;
class IMetaEngineBridge;

class ClockWatch final : public platform::IInitializable, public platform::IDisposable {
 public:
  struct Needs {
    IMetaEngineBridge& MetaBridge;
    const ClientTimeProvider& Clock;
  };
  explicit ClockWatch(const Needs& needs) : _needs(needs) {}

  void Initialize() override;
  void Dispose() override { _checks.Dispose(); }

 private:
  platform::DateTime Today() const;
  void Check();

  const Needs _needs;
  platform::DateTime _beginning;
  platform::DateTime _today;
  platform::Subscription _checks;
};

}  // namespace client
