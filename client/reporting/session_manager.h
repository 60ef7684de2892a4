// Manages the analytics session. A session ends when the game is paused, or after ten minutes without input. A new one
// begins when the game is resumed, or with the next touch. Before analytics has started, no events are raised, and
// spins count for the next session.
#pragma once

#include <optional>

#include "client/analytics/session.h"
#include "client/integration/mirrors/player_observer.h"
#include "platform/async/main_loop.h"
#include "platform/container/container.h"
#include "platform/reactive/event.h"

namespace client {

class ClientTimeProvider;

class AnalyticsSessionManagerV2 final : public IAnalyticsSessionManagerV2,
                                        public IPlayerObserver,
                                        public platform::IInitializable,
                                        public platform::IDisposable {
 public:
  struct Needs {
    const ClientTimeProvider& Clock;
  };

  static constexpr platform::TimeSpan IdleTime = platform::TimeSpan::FromMinutes(10);

  // Injected after construction, because every event needs the session.
  void Inject(const Needs& needs) { _needs = needs; }
  void Initialize() override;
  void Dispose() override;

  std::int64_t SessionDurationInSeconds() override;
  std::int64_t SessionId() override;
  std::int64_t Retention() const override;
  void AddSpin(bool isTournamentSpin) override;
  void OnNewPlayer(const engine::PlayerDTO& player) override;

  // Not raised for the first session, which begins with the application.
  platform::Event<> SessionStarted;
  // Passes the number of normal spins and of spins in tournaments. The session still has its id.
  platform::Event<std::int64_t, std::int64_t> SessionEnding;

 private:
  void WatchInput();
  void OnPauseChanged(bool isPaused);
  void StartSession();
  void EndSession();

  platform::Late<Needs> _needs;
  platform::DateTime _lastUnPauseTime;
  std::optional<platform::DateTime> _lastClickTime;
  bool _isIdle = false;
  std::int64_t _totalSessionSpins = 0;
  std::int64_t _totalTournamentSessionSpins = 0;
  std::optional<std::int64_t> _sessionId;
  std::optional<std::int64_t> _dayOfCreation;
  platform::FrameStep _watching;
  platform::Subscription _pauses;
};

}  // namespace client
