// Events that change the run itself.
#pragma once

#include "client/run/machine/spin_events.h"

namespace platform {
class SignalBus;
}

namespace client {

class EngineNotificationsContainer;
class GameDataController;
class SlotMachine;

// The reels follow the size in the run's mirror. This only waits until they have grown.
class BoardSizeChangedEventHandler final : public BaseSpinEventHandler<engine::BoardSizeChangedEvent> {
 public:
  struct Needs {
    GameDataController& GameData;
    SlotMachine& Machine;
  };
  explicit BoardSizeChangedEventHandler(const Needs& needs) : _needs(needs) {}

 private:
  platform::Task<> HandleInternal(platform::Ref<const engine::BoardSizeChangedEvent> event, SpinContext&) override;

  const Needs _needs;
};

// Only remembers the victory, which is shown later with the other notifications.
class CompletedRequiredStagesEventHandler final : public BaseSpinEventHandler<engine::CompletedRequiredStagesEvent> {
 public:
  struct Needs {
    platform::SignalBus& Signals;
    GameDataController& GameData;
    EngineNotificationsContainer& Notifications;
  };
  explicit CompletedRequiredStagesEventHandler(const Needs& needs) : _needs(needs) {}

 private:
  platform::Task<> HandleInternal(platform::Ref<const engine::CompletedRequiredStagesEvent>, SpinContext&) override;

  const Needs _needs;
};

}  // namespace client
