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
class TournamentClaims;

// If the player returns to the game after the tournament has ended, ends its run and starts a normal one. Does nothing
// if a result is already waiting, because that is shown at the end of the run.
class TournamentOnFocusVerifier final : public platform::Scoped,
                                        public platform::IInitializable,
                                        public platform::IDisposable {
 public:
  struct Needs {
    const GameDataController& GameData;
    IGameController& Runs;
    IMetaEngineBridge& MetaBridge;
    const ClientTimeProvider& Clock;
    const EngineNotificationsContainer& Notifications;
    const TournamentClaims& Claims;
    RunEnd& End;
  };
  explicit TournamentOnFocusVerifier(const Needs& needs) : _needs(needs) {}
  void Initialize() override;
  void Dispose() override { _returns.Dispose(); }

 private:
  platform::Task<> GameFocused();

  const Needs _needs;
  platform::Subscription _returns;
  bool _isBusy = false;
};

// Warns the player once if scores haven't reached the server for five seconds, and says once when they do again. Starts
// again when the player returns to the game.
class TournamentSyncedController final : public platform::Scoped,
                                         public platform::IInitializable,
                                         public platform::IDisposable {
 public:
  struct Needs {
    const GameDataController& GameData;
    const ClientTimeProvider& Clock;
    EngineHost& Engine;
    EngineNotificationsContainer& Notifications;
  };
  explicit TournamentSyncedController(const Needs& needs) : _needs(needs) {}
  void Initialize() override;
  void Dispose() override;

 private:
  enum class Told { Nothing, Warning, AllClear };

  platform::Task<> CheckServerSyncStatus();
  std::optional<bool> ConsumeToLastEngineMessage();
  void Tell(bool didSync);

  const Needs _needs;
  platform::Subscription _returns;
  Told _told = Told::Nothing;
  platform::Ref<IImmediateNotification> _lastNotification;
};

}  // namespace client
