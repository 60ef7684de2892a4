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
  if (remaining < platform::TimeSpan::FromSeconds(-1)) {
    return CrashlyticsBridge::Info("Time until tournament end is negative " + remaining.ToString());
  }
  const auto onTick = [this](std::int32_t seconds) {
    // If the computer has slept or the player has moved its clock forward, less time is left than the timer says.
    const std::int32_t left = _timeProvider.GetRemainingSeconds(_endTimeUtc);
    const bool isOver = seconds > 1 && left < 0;
    _secondsToNextTournament.Set(std::min(seconds, std::max(left, 0)));
    if (!isOver) return;
    _timer.Dispose();
    _onEnd();
  };
  _timer =
      Timer::StartNewTimer(_timeProvider.GetRemainingSeconds(endTimeUtc), onTick, /*ignoreTimescale=*/true, _onEnd);
}

void TournamentOfflineData::Update(const engine::GameRunOverviewDTO& gameRunOverviewDto) {
  const auto tournament = FindTournamentEnrichment(gameRunOverviewDto.Enrichments);
  if (!tournament || tournament->EndTimeUtc < _endTimeUtc) return;
  _score.Set(tournament->TournamentCurrentScore);
  _highestScore.Set(tournament->MaxScore);
  CountDownTo(tournament->EndTimeUtc);
}

void TournamentOfflineData::ContinueFrom(const TournamentOfflineData& previous) {
  if (previous._endTimeUtc != _endTimeUtc || previous._secondsToNextTournament.Value() <= 0) return;
  _score.Set(previous._score.Value());
  _highestScore.Set(previous._highestScore.Value());
}

}  // namespace client
