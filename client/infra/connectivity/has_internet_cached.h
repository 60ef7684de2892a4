// Knows whether the device was online at the last check. It checks regularly: often while offline, rarely while online,
// and never while the game is paused.
#pragma once

#include <chrono>
#include <optional>

#include "engine/meta/online/connectivity.h"
#include "platform/container/container.h"
#include "platform/reactive/property.h"

namespace client {

class ILoadingScreen;
class INoInternetPopup;

class HasInternetCached final : public platform::IInitializable, public platform::IDisposable {
 public:
  struct Needs {
    ILoadingScreen& LoadingScreen;
    INoInternetPopup& Popup;
  };

  static constexpr std::chrono::seconds TimeBetweenChecksWhenHasInternet{30};
  static constexpr std::chrono::seconds TimeBetweenChecksWhenHasNoInternet{5};

  HasInternetCached(platform::IWebClient& web, const engine::ConnectivitySettings& settings, engine::IDebug& debug);
  void Inject(const Needs& needs) { _needs = needs; }
  void Initialize() override;
  void Dispose() override;

  // False until the first check has ended.
  platform::ReadOnlyReactiveProperty<bool> HasInternetConnection() const { return _hasInternetConnection; }

  // For the start of the game: waits for the first check, but not for long.
  platform::Task<bool> HasInternetConnectionAtStart();

  // If a check is under way already, waits for that one. A new check has a short time limit.
  platform::Task<bool> CheckInternetConnectionNoCache() { return Check(std::nullopt); }
  // Checks behind the loading screen. If the device is offline, opens a popup, but doesn't wait until it is closed.
  platform::Task<bool> CheckInternetConnectionAndShowNoConnectionPopup();

 private:
  platform::Task<bool> Check(std::optional<platform::CancellationToken> token);
  void OnPauseChanged(bool isPaused);
  void OnCheckFinished(bool hasInternet);
  void CheckWhenDue();

  engine::PingService _pingService;
  engine::HttpClientProvider _httpClientProvider;
  std::optional<engine::ConnectionChecker> _checker;  // absent after Dispose
  platform::Late<Needs> _needs;
  platform::ReactiveProperty<bool> _hasInternetConnection;
  platform::Task<> _firstCheck = platform::Task<>::CompletedTask();
  std::optional<std::chrono::nanoseconds>
      _nextCheck;  // on the real clock; absent while the game is paused or a check is under way
  platform::CancellationSource _untilPaused;
  bool _isApplicationPaused = false;
  std::int64_t _checksWithPopup = 0;  // gives each check a different key for the loading screen
  bool _firstInternetCheck = true;
  platform::DisposalList _disposables;
};

}  // namespace client
