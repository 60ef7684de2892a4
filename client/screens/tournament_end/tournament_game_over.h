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

platform::Task<> EndTournamentGameAndStartNewNormalGameWithSameHero(IGameController& gameController,
                                                                    const GameDataController& gameData);

class TournamentGameOver final : public platform::Scoped {
 public:
  TournamentGameOver(GameDataController& gameData, IGameController& gameController, IMetaEngineBridge& metaEngineBridge,
                     TournamentContext& tournamentContext, TournamentClaims& claims,
                     TournamentEndNotificationHandler& endHandler, const ClientTimeProvider& timeProvider,
                     IToastProvider& toastProvider, AnalyticsHandlers& analytics, ScenesController& scenes,
                     RunEnd& runEnd, INotificationPermission& notificationPermission,
                     const ClientLocalNotificationConfig& notificationConfig, NavigationTabs tabs);

  platform::Task<> HandleTournamentGameOver();

 private:
  TournamentStanding StandingOf(const engine::GetTournamentsResponse& response);
  void Report(const TournamentStanding& standing, platform::DateTime startTime) const;

  GameDataController& _gameData;
  IGameController& _gameController;
  IMetaEngineBridge& _metaEngineBridge;
  TournamentContext& _tournamentContext;
  TournamentClaims& _claims;
  TournamentEndNotificationHandler& _endHandler;
  const ClientTimeProvider& _timeProvider;
  IToastProvider& _toastProvider;
  AnalyticsHandlers& _analytics;
  ScenesController& _scenes;
  RunEnd& _runEnd;
  INotificationPermission& _notificationPermission;
  const ClientLocalNotificationConfig& _notificationConfig;
  NavigationTabs _tabs;
};

}  // namespace client
