// In a tournament run, the coins that spins earn count as score until the tournament ends. A spin after that ends the
// run. The device stores the score of the best run, and the backlog sends it to the server.
#pragma once

#include "engine/contracts/signals.h"
#include "engine/foundations/signals.h"
#include "engine/meta/online/sync_agent.h"
#include "engine/model/enumerations/run_types.h"
#include "engine/model/events/collect_requests.h"
#include "platform/core/guid.h"

namespace engine {

class ClientMessageQueueService;
class GameMetadataController;
class TournamentApiClient;

class TournamentScoreService final : public Receives<SpinEndedSignal> {
 public:
  TournamentScoreService(const ITimeUtils& timeUtils, ClientServerSyncAgent& syncAgent, IGameDataAccess& dataAccess)
      : _timeUtils(timeUtils), _syncAgent(syncAgent), _dataAccess(dataAccess) {}

  void OnSignalReceived(const SpinEndedSignal& signal) override;

 private:
  const ITimeUtils& _timeUtils;
  ClientServerSyncAgent& _syncAgent;
  IGameDataAccess& _dataAccess;
};

// Contains no score, because the best one at the time of sending is used.
struct SyncScoreWithServerRequest final : MediatorRequest<SyncScoreWithServerRequest, ClientServerSyncResult> {
  explicit SyncScoreWithServerRequest(platform::Guid playerId = {}, platform::DateTime tournamentDate = {},
                                      engine::HeroType heroType = {})
      : PlayerId(playerId), HeroType(heroType), TournamentDate(tournamentDate) {}

  platform::Guid PlayerId;
  engine::HeroType HeroType;
  platform::DateTime TournamentDate;

  static void Describe(platform::Description<SyncScoreWithServerRequest>& type);
};

// Sends the client a TournamentScoreSyncStatusMessage after every attempt.
class SyncScoreWithServerHandler final : public Handles<SyncScoreWithServerRequest> {
 public:
  SyncScoreWithServerHandler(TournamentApiClient& client, IDebug& debug, IGameDataAccess& dataAccess,
                             ClientMessageQueueService& messages)
      : _client(client), _debug(debug), _dataAccess(dataAccess), _messages(messages) {}

  platform::Task<ClientServerSyncResult> Handle(platform::Ref<const SyncScoreWithServerRequest> request,
                                                platform::CancellationToken cancellationToken) override;

 private:
  TournamentApiClient& _client;
  IDebug& _debug;
  IGameDataAccess& _dataAccess;
  ClientMessageQueueService& _messages;
};

// Adds the times and scores of a tournament run to its description for the client.
class TournamentGameDtoEnrichmentService final : public IAsyncCollectHandler<CollectEnrichmentDtosRequest> {
 public:
  TournamentGameDtoEnrichmentService(const GameMetadataController& content, IDebug& debug, IGameDataAccess& dataAccess)
      : _content(content), _debug(debug), _dataAccess(dataAccess) {}

  platform::Task<platform::Ref<BaseGameDtoEnrichment>> HandleAsync(CollectEnrichmentDtosRequest request) override;

 private:
  const GameMetadataController& _content;
  IDebug& _debug;
  IGameDataAccess& _dataAccess;
};

}  // namespace engine
