/*
 * Coins and scores pass through two halves that meet only in the local score cache. When a spin
 * ends, its coins go to the run's tournament module, and a new maximum is written to the cache
 * before a sync request is queued. The request handler later reads the maximum back, sends it, and
 * tells the agent through its result whether the request is finished. The enrichment service reads
 * the same module and cache, and changes neither.
 */
#include "engine/meta/online/tournaments/score.h"

#include <fmt/format.h>

#include "engine/config/game_metadata_controller.h"
#include "engine/contracts/context.h"
#include "engine/dto/enrichment_dto.h"
#include "engine/foundations/time_utils.h"
#include "engine/meta/online/client_message_queue.h"
#include "engine/meta/online/tournaments/tournament_client.h"
#include "engine/model/data_access/game_data_access.h"
#include "engine/model/player/player.h"
#include "engine/model/run/game.h"
#include "engine/model/run/input_states.h"
#include "platform/core/description.h"

namespace engine {

using platform::Make;
using platform::Ref;
using platform::Task;

void TournamentScoreService::OnSignalReceived(const SpinEndedSignal& signal) {
  Game& game = *signal.Context.Game();
  const auto tournament = game.GameModuleProvider.TryGet<TournamentGameModule>();
  if (!tournament) return;
  // The end time itself is already too late: if the tournament ends at 12:00:00, a spin that ends
  // at exactly 12:00:00 adds nothing to the score.
  if (_timeUtils.GetCurrentUtcDateTime() >= tournament->EndTimeUtc) {
    game.InputQueue.ExtendCurrentInputState(Make<GameOverInputState>());
    return;
  }
  tournament->IncreaseScore(signal.AmountGainedThisSpin);

  TournamentScoreDataLocalCache best = _dataAccess.GetTournamentScoreDataLocalCache();
  if (!best.TrySetMaxScore(tournament->StartTimeUtc, tournament->TournamentCurrentScore)) return;
  // The maximum was changed in a local value, so it must be written back. This comes before the
  // request is queued, because the handler takes the score from the cache.
  _dataAccess.SetTournamentScoreDataLocalCache(best);
  _syncAgent.AddRequest(
      Make<SyncScoreWithServerRequest>(signal.Context.Player()->Id, tournament->StartTimeUtc, game.InGameHeroType));
}

void SyncScoreWithServerRequest::Describe(platform::Description<SyncScoreWithServerRequest>& type) {
  // These names are fixed text, so renaming the C++ type or a member doesn't change them.
  type.Named("Varnhold.MetaLogic.Requests.SyncScoreWithServerRequest", "Varnhold.MetaLogic")
      .Member<&SyncScoreWithServerRequest::PlayerId>("PlayerId")
      .Member<&SyncScoreWithServerRequest::HeroType>("HeroType")
      .Member<&SyncScoreWithServerRequest::TournamentDate>("TournamentDate");
}

Task<ClientServerSyncResult> SyncScoreWithServerHandler::Handle(Ref<const SyncScoreWithServerRequest> request,
                                                                platform::CancellationToken cancellationToken) {
  // If maxima of 500 and then 800 each queued a request and neither has been sent yet, both
  // requests send 800.
  const std::int64_t best = _dataAccess.GetTournamentScoreDataLocalCache().GetMaxScore(request->TournamentDate);
  // The braced score request is a temporary that is passed by reference. It lives until this whole
  // expression ends, so the call must be awaited here and not stored for later.
  const RestResponse response = co_await _client.UpdateScoreAsync({request->HeroType, best, request->TournamentDate},
                                                                  request->PlayerId, cancellationToken);
  // A tournament that has ended never accepts the score, so it is not sent again.
  const bool isDone = response.IsSuccessful() || response.StatusCode == HttpStatus::Gone;
  if (!isDone) {
    _debug.Log(fmt::format("Failed to update score for player {} in tournament {}, status code: {}",
                           request->PlayerId.ToString(), request->TournamentDate.ToString(),
                           HttpStatusName(response.StatusCode)),
               DebugMessageType::Warning);
  }
  // The client is told true for status 410 as well as for a success, so true means that nothing is
  // left to send.
  _messages.PushMessage(Make<TournamentScoreSyncStatusMessage>(isDone));
  co_return {isDone};
}

Task<Ref<BaseGameDtoEnrichment>> TournamentGameDtoEnrichmentService::HandleAsync(CollectEnrichmentDtosRequest request) {
  const auto game = request.Context.Game();
  if (!game || !game->IsTournamentGame(_content)) co_return nullptr;
  const auto tournament = game->GameModuleProvider.TryGet<TournamentGameModule>();
  if (!tournament) {
    _debug.Log("failed to find tournament data to create tournament GameDTO enrichment", DebugMessageType::Error);
    co_return nullptr;
  }
  const auto enrichment = Make<TournamentDataEnrichmentDto>();
  enrichment->StartTimeUtc = tournament->StartTimeUtc;
  enrichment->EndTimeUtc = tournament->EndTimeUtc;
  enrichment->TournamentCurrentScore = tournament->TournamentCurrentScore;
  // The maximum belongs to the start time and not to this run. If an earlier run reached 900 and
  // this one has 300, the client gets 300 and 900.
  enrichment->MaxScore = _dataAccess.GetTournamentScoreDataLocalCache().GetMaxScore(tournament->StartTimeUtc);
  co_return enrichment;
}

}  // namespace engine
