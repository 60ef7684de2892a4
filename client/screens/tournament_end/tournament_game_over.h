// Everything between the end of a tournament's run and the start of the next run. The run's scene closes meanwhile.
#pragma once

#include "client/ui/scenes/navigation_tab.h"
#include "platform/async/lifetime.h"
#include "platform/async/task.h"
#include "platform/core/date_time.h"

namespace engine {
struct GetTournamentsResponse;
}

namespace client {

class AnalyticsHandlers;
class GameDataController;
class IGameController;
class IMetaEngineBridge;
class INotificationPermission;
struct ClientLocalNotificationConfig;
class IToastProvider;
class ClientTimeProvider;
class RunEnd;
class ScenesController;
struct TournamentStanding;
class TournamentClaims;
class TournamentContext;
class TournamentEndNotificationHandler;

// The short way out, without standings, popups or a report. HandleTournamentGameOver falls back to
// it if the tournament's start or end time is missing.
platform::Task<> EndTournamentGameAndStartNewNormalGameWithSameHero(IGameController& gameController,
                                                                    const GameDataController& gameData);

class TournamentGameOver final : public platform::Scoped {
 public:
  // All but Tabs are references. What they refer to has to live until HandleTournamentGameOver has
  // finished, because Scenes is still used after its last wait.
  struct Needs {
    GameDataController& GameData;
    IGameController& Runs;
    IMetaEngineBridge& MetaBridge;
    TournamentContext& Tournament;
    TournamentClaims& Claims;
    TournamentEndNotificationHandler& EndHandler;
    const ClientTimeProvider& Clock;
    IToastProvider& Toasts;
    AnalyticsHandlers& Analytics;
    ScenesController& Scenes;
    // Decides whether this object acts at all: without a hold from Take, HandleTournamentGameOver
    // returns at once.
    RunEnd& End;
    INotificationPermission& Permission;
    const ClientLocalNotificationConfig& PermissionConfig;
    NavigationTabs Tabs;
  };
  explicit TournamentGameOver(const Needs& needs);

  // Completes after the next run has been started, or throws ScopeClosed if the lifetime turns out
  // to be closed after the server's reply.
  platform::Task<> HandleTournamentGameOver();

 private:
  // Has a side effect: a valid response with participants also updates the shared Tournament
  // context.
  TournamentStanding StandingOf(const engine::GetTournamentsResponse& response);
  void Report(const TournamentStanding& standing, platform::DateTime startTime) const;

  const Needs _needs;
};

}  // namespace client
