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
  BoardSizeChangedEventHandler(GameDataController& gameData, SlotMachine& slotMachine)
      : _gameData(gameData), _slotMachine(slotMachine) {}

 private:
  platform::Task<> HandleInternal(platform::Ref<const engine::BoardSizeChangedEvent> event, SpinContext&) override;

  GameDataController& _gameData;
  SlotMachine& _slotMachine;
};

// Only remembers the victory, which is shown later with the other notifications.
class CompletedRequiredStagesEventHandler final : public BaseSpinEventHandler<engine::CompletedRequiredStagesEvent> {
 public:
  CompletedRequiredStagesEventHandler(platform::SignalBus& signalBus, GameDataController& gameData,
                                      EngineNotificationsContainer& notifications)
      : _signalBus(signalBus), _gameData(gameData), _engineNotificationsContainer(notifications) {}

 private:
  platform::Task<> HandleInternal(platform::Ref<const engine::CompletedRequiredStagesEvent>, SpinContext&) override;

  platform::SignalBus& _signalBus;
  GameDataController& _gameData;
  EngineNotificationsContainer& _engineNotificationsContainer;
};

}  // namespace client
