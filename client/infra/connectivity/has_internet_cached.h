// Whether the device is online, as of the last check. It checks by itself: often while offline, seldom while online,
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
  static constexpr std::chrono::seconds TimeBetweenChecksWhenHasInternet{30};
  static constexpr std::chrono::seconds TimeBetweenChecksWhenHasNoInternet{5};

  HasInternetCached(platform::IWebClient& web, const engine::ConnectivitySettings& settings, engine::IDebug& debug);
  void Inject(ILoadingScreen& loadingScreen, INoInternetPopup& popup);
  void Initialize() override;
  void Dispose() override;

  // False until the first check has ended.
  platform::ReadOnlyReactiveProperty<bool> HasInternetConnection() const { return _hasInternetConnection; }

  // For the start of the game, which waits for the first check, but not for long.
  platform::Task<bool> HasInternetConnectionAtStart();

  // Who asks during a check shares its answer. One of its own gives up soon.
  platform::Task<bool> CheckInternetConnectionNoCache() { return Check(std::nullopt); }
  // Behind the loading screen. It answers without waiting for the popup to close.
  platform::Task<bool> CheckInternetConnectionAndShowNoConnectionPopup();

 private:
  platform::Task<bool> Check(std::optional<platform::CancellationToken> token);
  void OnPauseChanged(bool isPaused);
  void OnCheckFinished(bool hasInternet);
  void CheckWhenDue();

  engine::PingService _pingService;
  engine::HttpClientProvider _httpClientProvider;
  std::optional<engine::ConnectionChecker> _checker;  // absent once disposed
  platform::Ptr<ILoadingScreen> _loadingScreen;
  platform::Ptr<INoInternetPopup> _popup;
  platform::ReactiveProperty<bool> _hasInternetConnection;
  platform::Task<> _firstCheck = platform::Task<>::CompletedTask();
  std::optional<std::chrono::nanoseconds> _nextCheck;  // on the real clock; absent while paused or checking
  platform::CancellationSource _untilPaused;
  bool _isApplicationPaused = false;
  std::int64_t _checksWithPopup = 0;  // two at once must not hold the loading screen by one name
  bool _firstInternetCheck = true;
  platform::DisposalList _disposables;
};

}  // namespace client
