// The remaining time of the tournament and the player's scores, which screens can show without asking the server. It
// uses the real clock, and is corrected after a pause.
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
  // Does nothing until CountDownTo is called.
  TournamentOfflineData(const ClientTimeProvider& timeProvider, std::function<void()> onEnd)
      : _timeProvider(timeProvider), _onEnd(std::move(onEnd)) {}

  platform::ReadOnlyReactiveProperty<std::int32_t> SecondsToNextTournament() const { return _secondsToNextTournament; }
  // The scores of the present run, and of the best run in this tournament.
  platform::ReadOnlyReactiveProperty<std::int64_t> Score() const { return _score; }
  platform::ReadOnlyReactiveProperty<std::int64_t> HighestScore() const { return _highestScore; }
  bool IsCounting() const { return _timer && !_timer.Finished(); }

  // If the end is less than a second away, `onEnd` is called at once. If it was more than a second ago, `onEnd` is
  // never called.
  void CountDownTo(platform::DateTime endTimeUtc);
  // Takes the scores and the end from a tournament's run. Ignores other runs, and runs of earlier tournaments, which a
  // player may keep for days.
  void Update(const engine::GameRunOverviewDTO& gameRunOverviewDto);
  // Takes the scores of `previous`, if that has the same end and hasn't reached it.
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
