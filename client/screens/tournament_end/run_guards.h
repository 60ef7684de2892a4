// Checks that are active during a tournament's run.
#pragma once

#include <optional>

#include "platform/async/lifetime.h"
#include "platform/async/task.h"
#include "platform/container/container.h"
#include "platform/reactive/subscription.h"

namespace client {

class ClientTimeProvider;
class EngineHost;
class EngineNotificationsContainer;
class GameDataController;
class IGameController;
class IImmediateNotification;
class IMetaEngineBridge;
class RunEnd;

// If the player returns to the game after the tournament has ended, shows the result and starts a normal run.
class TournamentOnFocusVerifier final : public platform::Scoped,
                                        public platform::IInitializable,
                                        public platform::IDisposable {
 public:
  TournamentOnFocusVerifier(const GameDataController& gameData, IGameController& gameController,
                            IMetaEngineBridge& metaEngineBridge, const ClientTimeProvider& timeProvider,
                            const EngineNotificationsContainer& notifications, RunEnd& runEnd)
      : _gameData(gameData),
        _gameController(gameController),
        _metaEngineBridge(metaEngineBridge),
        _timeProvider(timeProvider),
        _notifications(notifications),
        _runEnd(runEnd) {}
  void Initialize() override;
  void Dispose() override { _returns.Dispose(); }

 private:
  platform::Task<> GameFocused();

  const GameDataController& _gameData;
  IGameController& _gameController;
  IMetaEngineBridge& _metaEngineBridge;
  const ClientTimeProvider& _timeProvider;
  const EngineNotificationsContainer& _notifications;
  RunEnd& _runEnd;
  platform::Subscription _returns;
  bool _isBusy = false;
};

// Warns the player once if scores haven't reached the server for five seconds, and says once when they do again. Starts
// again when the player returns to the game.
class TournamentSyncedController final : public platform::Scoped,
                                         public platform::IInitializable,
                                         public platform::IDisposable {
 public:
  TournamentSyncedController(const GameDataController& gameData, EngineHost& engine,
                             EngineNotificationsContainer& notifications)
      : _gameData(gameData), _engine(engine), _notifications(notifications) {}
  void Initialize() override;
  void Dispose() override;

 private:
  enum class Told { Nothing, Warning, AllClear };

  platform::Task<> CheckServerSyncStatus();
  std::optional<bool> ConsumeToLastEngineMessage();
  void Tell(bool didSync);

  const GameDataController& _gameData;
  EngineHost& _engine;
  EngineNotificationsContainer& _notifications;
  platform::Subscription _returns;
  Told _told = Told::Nothing;
  platform::Ref<IImmediateNotification> _lastNotification;
};

}  // namespace client
