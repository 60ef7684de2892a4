/*
 * Counts the seconds to a tournament's end and keeps the matching scores. The stored end
 * identifies the tournament: CountDownTo sets it, and the other two methods compare it to decide
 * whether scores belong here.
 */
#include "client/state/tournament/tournament_countdown.h"

#include <algorithm>

#include "client/infra/time/client_time_provider.h"
#include "client/state/tournament/tournament_data.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "engine/dto/player_dto.h"

namespace client {

void TournamentOfflineData::CountDownTo(platform::DateTime endTimeUtc) {
  _endTimeUtc = endTimeUtc;
  const platform::TimeSpan remaining = endTimeUtc - _timeProvider.GetCurrentDateTimeForTournament();
  _timer.Dispose();
  // With half a second overdue a timer still starts; with five seconds overdue only a message is
  // logged, and IsCounting is false.
  if (remaining < platform::TimeSpan::FromSeconds(-1)) {
    return CrashlyticsBridge::Info("Time until tournament end is negative " + remaining.ToString());
  }
  _timer = Timer::StartNewTimer(
      _timeProvider.GetRemainingSeconds(endTimeUtc),
      [this](std::int32_t seconds) { _secondsToNextTournament.Set(std::max(seconds, 0)); }, /*ignoreTimescale=*/true,
      _onEnd);
}

void TournamentOfflineData::Update(const engine::GameRunOverviewDTO& gameRunOverviewDto) {
  const auto tournament = FindTournamentEnrichment(gameRunOverviewDto.Enrichments);
  // A later end is accepted, because the run may belong to a newer tournament than the one being
  // counted.
  if (!tournament || tournament->EndTimeUtc < _endTimeUtc) return;
  _score.Set(tournament->TournamentCurrentScore);
  _highestScore.Set(tournament->MaxScore);
  CountDownTo(tournament->EndTimeUtc);
}

void TournamentOfflineData::ContinueFrom(const TournamentOfflineData& previous) {
  // Needs CountDownTo to have been called on this object first.
  if (previous._endTimeUtc != _endTimeUtc || previous._secondsToNextTournament.Value() <= 0) return;
  _score.Set(previous._score.Value());
  _highestScore.Set(previous._highestScore.Value());
}

}  // namespace client
