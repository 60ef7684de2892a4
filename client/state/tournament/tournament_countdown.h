// What screens show of the tournament without asking the server: the time that is left, and the player's scores. It
// ticks on the real clock, and catches up after a pause.
#pragma once

#include <cstdint>
#include <functional>

#include "client/utils/time/timer.h"
#include "platform/core/date_time.h"
#include "platform/reactive/property.h"

namespace engine {
struct GameRunOverviewDTO;
}

namespace client {

class ClientTimeProvider;

class TournamentOfflineData final : public platform::Object {
 public:
  // It is idle until it is given an end.
  TournamentOfflineData(const ClientTimeProvider& timeProvider, std::function<void()> onEnd)
      : _timeProvider(timeProvider), _onEnd(std::move(onEnd)) {}

  platform::ReadOnlyReactiveProperty<std::int32_t> SecondsToNextTournament() const { return _secondsToNextTournament; }
  // Of the present run, and the best in this tournament.
  platform::ReadOnlyReactiveProperty<std::int64_t> Score() const { return _score; }
  platform::ReadOnlyReactiveProperty<std::int64_t> HighestScore() const { return _highestScore; }
  bool IsCounting() const { return _timer && !_timer.Finished(); }

  // An end within a second of now is reported at once; one that is longer past, never.
  void CountDownTo(platform::DateTime endTimeUtc);
  // The scores and the end of a tournament's run. Any other run changes nothing, nor does one of an earlier tournament,
  // which the player may keep for days.
  void Update(const engine::GameRunOverviewDTO& gameRunOverviewDto);
  // Takes its scores, if it counts down to the same end and hasn't come to it.
  void ContinueFrom(const TournamentOfflineData& previous);
  void Dispose() { _timer.Dispose(); }

 private:
  const ClientTimeProvider& _timeProvider;
  std::function<void()> _onEnd;
  platform::DateTime _endTimeUtc;
  platform::ReactiveProperty<std::int32_t> _secondsToNextTournament;
  platform::ReactiveProperty<std::int64_t> _score;
  platform::ReactiveProperty<std::int64_t> _highestScore;
  Timer _timer;
};

}  // namespace client
