// Handles the end of a tournament: tells the client, and requests the result through the backlog. The result is a
// notification that waits until the player claims the reward. Each login also requests it, for tournaments that ended
// while the game was closed. The server repeats a result until it receives a save that contains the reward, because an
// answer may be lost. So results that the save already contains are ignored.
#pragma once

#include "engine/contracts/signals.h"
#include "engine/foundations/signals.h"
#include "engine/meta/online/sync_agent.h"
#include "platform/core/guid.h"

namespace engine {

class ClientMessageQueueService;
class TournamentApiClient;

// The name under which the player receives the reward, so that it is given only once.
std::string GrantOfTournament(platform::DateTime start);

class TournamentLifeCycleService final : public Receives<PlayerLoggedInSignal> {
 public:
  TournamentLifeCycleService(IGameDataAccess& dataAccess, const ITimeUtils& timeUtils, ClientServerSyncAgent& syncAgent,
                             platform::MainLoop& loop)
      : _dataAccess(dataAccess), _timeUtils(timeUtils), _syncAgent(syncAgent), _loop(loop) {}
  ~TournamentLifeCycleService() override { _closing.Cancel(); }

  // Waits in the background for the end time in the store, unless it is waiting already.
  void ScheduleTerminationTaskOnTournamentEnded(const platform::Guid& playerId);

  void OnSignalReceived(const PlayerLoggedInSignal& signal) override;

 private:
  platform::Task<> TerminateTournamentWhenCompleted(platform::Guid playerId, platform::CancellationToken token);
  platform::Task<> RequestResultAgainLater(platform::Guid playerId, platform::CancellationToken token);

  IGameDataAccess& _dataAccess;
  const ITimeUtils& _timeUtils;
  ClientServerSyncAgent& _syncAgent;
  platform::MainLoop& _loop;
  platform::CancellationSource _closing;
  platform::Task<> _tournamentTerminationTask = platform::Task<>::CompletedTask();
};

struct TryClaimTournamentRewardsServerRequest final
    : MediatorRequest<TryClaimTournamentRewardsServerRequest, ClientServerSyncResult> {
  explicit TryClaimTournamentRewardsServerRequest(platform::Guid playerId = {}) : PlayerId(playerId) {}

  platform::Guid PlayerId;

  static void Describe(platform::Description<TryClaimTournamentRewardsServerRequest>& type);
};

class TryClaimTournamentFromServerHandler final : public Handles<TryClaimTournamentRewardsServerRequest> {
 public:
  TryClaimTournamentFromServerHandler(IGameDataAccess& dataAccess, const ITimeUtils& timeUtils, IDebug& debug,
                                      TournamentApiClient& client, ClientMessageQueueService& messages)
      : _dataAccess(dataAccess), _timeUtils(timeUtils), _debug(debug), _client(client), _messages(messages) {}

  platform::Task<ClientServerSyncResult> Handle(platform::Ref<const TryClaimTournamentRewardsServerRequest> request,
                                                platform::CancellationToken cancellationToken) override;

 private:
  bool IsKnown(platform::DateTime start);
  void ForgetEndThatHasPassed();

  IGameDataAccess& _dataAccess;
  const ITimeUtils& _timeUtils;
  IDebug& _debug;
  TournamentApiClient& _client;
  ClientMessageQueueService& _messages;
};

}  // namespace engine
