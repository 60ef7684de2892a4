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
  GameEngineNotificationHandler(EngineNotificationsContainer& notifications, const GameDataController& gameData,
                                AnalyticsManager& analytics, engine::IAnalyticsEventProvider& runAnalytics,
                                FreeChestController& freeChest, RunFinishedFlow& runFinished, OrderBook& orders,
                                platform::Ptr<IGoblinArrival> goblinArrival)
      : _notifications(notifications),
        _gameData(gameData),
        _analytics(analytics),
        _runAnalytics(runAnalytics),
        _freeChest(freeChest),
        _runFinished(runFinished),
        _orders(orders),
        _goblinArrival(goblinArrival) {}
  void Dispose() override;

  // Each notification is removed from the container before it is handled. Those that arrive meanwhile wait for the next
  // call.
  platform::Task<> CheckAndHandleGameEngineNotification() override;
  platform::Task<> HandleAllStagesClearedClientNotification() override;

 private:
  template <class T>
  platform::Ref<T> TakeIf(const platform::Ref<engine::INotification>& notification);
  void HandleGoblinAppearedNotification();

  EngineNotificationsContainer& _notifications;
  const GameDataController& _gameData;
  AnalyticsManager& _analytics;
  engine::IAnalyticsEventProvider& _runAnalytics;
  FreeChestController& _freeChest;
  RunFinishedFlow& _runFinished;
  OrderBook& _orders;
  platform::Ptr<IGoblinArrival> _goblinArrival;

  std::vector<platform::Ref<IImmediateNotification>>
      _goblins;  // withdrawn when the run closes, even if they weren't shown
  bool _isDisposed = false;
};

}  // namespace client
