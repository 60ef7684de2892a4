// Follows the analytics session: a pause or ten minutes without input end it, and a resume or the next touch begins
// another. Before analytics has started, nobody hears of either, and the spins count towards the next.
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
  static constexpr platform::TimeSpan IdleTime = platform::TimeSpan::FromMinutes(10);

  // Not by constructor, since every event asks for the session.
  void Inject(const ClientTimeProvider& clientTimeProvider) { _clientTimeProvider = clientTimeProvider; }
  void Initialize() override;
  void Dispose() override;

  std::int64_t SessionDurationInSeconds() override;
  std::int64_t SessionId() override;
  std::int64_t Retention() const override { return _retention; }
  void AddSpin(bool isTournamentSpin) override;
  void OnNewPlayer(const engine::PlayerDTO& player) override;

  // Not for the first, which begins with the application.
  platform::Event<> SessionStarted;
  // With its ordinary spins and those of tournaments. It still has its id.
  platform::Event<std::int64_t, std::int64_t> SessionEnding;

 private:
  void WatchInput();
  void OnPauseChanged(bool isPaused);
  void StartSession();
  void EndSession();

  platform::Ptr<const ClientTimeProvider> _clientTimeProvider;
  platform::DateTime _lastUnPauseTime;
  std::optional<platform::DateTime> _lastClickTime;
  bool _isIdle = false;
  std::int64_t _totalSessionSpins = 0;
  std::int64_t _totalTournamentSessionSpins = 0;
  std::optional<std::int64_t> _sessionId;
  std::int64_t _retention = -1;
  platform::FrameStep _watching;
  platform::Subscription _pauses;
};

}  // namespace client
