// Of the run's scene. What is due goes by dates, and the engine puts them right only when it is asked: so it is asked
// as soon as the device's clock has been turned, or the game has slept.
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
