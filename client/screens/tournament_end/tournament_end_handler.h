// Tells the player about the end of a tournament when the run allows it: its result or, if the server has sent none
// yet, only that it is over. If the player is still playing that tournament's run, its result waits until the run ends.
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
  struct Needs {
    EngineNotificationsContainer& Notifications;
    TournamentClaims& Claims;
    const TournamentContext& Tournament;
    const GameDataController& GameData;
    IGameController& Runs;
    ScenesController& Scenes;
    RunEnd& End;
  };
  explicit TournamentEndNotificationHandler(const Needs& needs);
  void Initialize() override;
  void Dispose() override;

  // Shows the results one after the other. Returns true if one of them has ended the open run.
  platform::Task<bool> ShowResults(std::vector<TournamentClaims::Unclaimed> verdicts);
  // Shows results of earlier tournaments, if there are any, before the last screen of a run of this one.
  platform::Task<> ShowEarlierResults();

 private:
  void CheckForTournamentEndedNotifications();
  bool IsBeingPlayed(const std::vector<TournamentClaims::Unclaimed>& verdicts) const;
  // The engine's notification that the tournament's time is over. It also comes if the device is offline.
  platform::Ref<engine::INotification> FindEnd() const;
  bool TakeEnds();
  // Waits for the server's result, while the player continues the run.
  platform::Task<> QueueOnceJudged();
  platform::Task<> TellTheNews();

  const Needs _needs;

  platform::Subscription _additions;
  platform::Ref<IImmediateNotification> _queued;  // set until it has been shown
};

}  // namespace client
