// Handles the engine's notifications about the run, between two of its states: a completed world, a new stage, a goblin
// or a free chest. All others stay in the container.
#pragma once

#include <vector>

#include "client/contracts/run/run_notifications.h"
#include "client/integration/mirrors/notifications.h"
#include "platform/container/container.h"

namespace engine {
class IAnalyticsEventProvider;
}

namespace client {

class AnalyticsManager;
class FreeChestController;
class GameDataController;
class IGoblinArrival;
class OrderBook;
class RunFinishedFlow;

class GameEngineNotificationHandler final : public IGameEngineNotificationHandler, public platform::IDisposable {
 public:
  struct Needs {
    EngineNotificationsContainer& Notifications;
    const GameDataController& GameData;
    AnalyticsManager& Analytics;
    engine::IAnalyticsEventProvider& RunAnalytics;
    FreeChestController& FreeChest;
    RunFinishedFlow& RunFinished;
    OrderBook& Orders;
    platform::Ptr<IGoblinArrival> GoblinArrival;
  };
  explicit GameEngineNotificationHandler(const Needs& needs) : _needs(needs) {}
  void Dispose() override;

  // Each notification is removed from the container before it is handled. Those that arrive meanwhile wait for the next
  // call.
  platform::Task<> CheckAndHandleGameEngineNotification() override;
  platform::Task<> HandleAllStagesClearedClientNotification() override;

 private:
  template <class T>
  platform::Ref<T> TakeIf(const platform::Ref<engine::INotification>& notification);
  void HandleGoblinAppearedNotification();

  const Needs _needs;

  std::vector<platform::Ref<IImmediateNotification>>
      _goblins;  // withdrawn when the run closes, even if they weren't shown
  bool _isDisposed = false;
};

}  // namespace client
