// Sees that the player hears of a tournament's end at a moment that suits the run: of the result, or, while the server
// has given none, that it is over. The result of the tournament that is still being played waits for that run's end.
#pragma once

#include "client/screens/tournament_end/tournament_claims.h"
#include "platform/container/container.h"
#include "platform/reactive/subscription.h"

namespace engine {
class INotification;
}

namespace client {

class GameDataController;
class IGameController;
class IImmediateNotification;
class RunEnd;
class TournamentContext;

class TournamentEndNotificationHandler final : public platform::Scoped,
                                               public platform::IInitializable,
                                               public platform::IDisposable {
 public:
  TournamentEndNotificationHandler(EngineNotificationsContainer& notifications, TournamentClaims& claims,
                                   const TournamentContext& tournamentContext, const GameDataController& gameData,
                                   IGameController& gameController, ScenesController& scenes, RunEnd& runEnd);
  void Initialize() override;
  void Dispose() override;

  // One after another. True if the open run has gone with its own.
  platform::Task<bool> ShowResults(std::vector<TournamentClaims::Unclaimed> verdicts);
  // The results of earlier tournaments, if any are waiting, before the screen that closes a run of this one.
  platform::Task<> ShowEarlierResults();

 private:
  void CheckForTournamentEndedNotifications();
  bool IsBeingPlayed(const std::vector<TournamentClaims::Unclaimed>& verdicts) const;
  // The engine's word that the time has run out, which comes also without a server.
  platform::Ref<engine::INotification> FindEnd() const;
  bool TakeEnds();
  // Gives the server time for its verdict, while the player plays on.
  platform::Task<> QueueOnceJudged();
  platform::Task<> TellTheNews();

  EngineNotificationsContainer& _notifications;
  TournamentClaims& _claims;
  const TournamentContext& _tournamentContext;
  const GameDataController& _gameData;
  IGameController& _gameController;
  ScenesController& _scenes;
  RunEnd& _runEnd;

  platform::Subscription _additions;
  platform::Ref<IImmediateNotification> _queued;  // until it has been told
};

}  // namespace client
