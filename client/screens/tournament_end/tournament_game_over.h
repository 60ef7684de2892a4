// From the end of a tournament's run to the start of the next run. The run's scene closes in the course of it.
#pragma once

#include "client/screens/tournament_end/result_popups.h"
#include "platform/async/lifetime.h"

namespace engine {
struct GetTournamentsResponse;
}

namespace client {

class AnalyticsHandlers;
class GameDataController;
class IGameController;
class INotificationPermission;
struct ClientLocalNotificationConfig;
class IToastProvider;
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
                     const VarnholdResourceProvider& resourceProvider, IToastProvider& toastProvider,
                     AnalyticsHandlers& analytics, ScenesController& scenes,
                     INotificationPermission& notificationPermission,
                     const ClientLocalNotificationConfig& notificationConfig);

  platform::Task<> HandleTournamentGameOver();

 private:
  WorldClearedModel ModelOf(const engine::GetTournamentsResponse& response);
  void Report(const WorldClearedModel& model, platform::DateTime startTime) const;

  GameDataController& _gameData;
  IGameController& _gameController;
  IMetaEngineBridge& _metaEngineBridge;
  TournamentContext& _tournamentContext;
  TournamentClaims& _claims;
  TournamentEndNotificationHandler& _endHandler;
  const ClientTimeProvider& _timeProvider;
  const VarnholdResourceProvider& _resourceProvider;
  IToastProvider& _toastProvider;
  AnalyticsHandlers& _analytics;
  ScenesController& _scenes;
  INotificationPermission& _notificationPermission;
  const ClientLocalNotificationConfig& _notificationConfig;
};

}  // namespace client
