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
  explicit ClockJumps(IMetaEngineBridge& metaEngineBridge) : _metaEngineBridge(metaEngineBridge) {}

  void Initialize() override;
  void Dispose() override { _checks.Dispose(); }

 private:
  IMetaEngineBridge& _metaEngineBridge;
  platform::DateTime _beginning;
  platform::Subscription _checks;
};

}  // namespace client
