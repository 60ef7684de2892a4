/*
 * Keeps an online flag up to date by planning each check from the end of the last one. Initialize
 * starts the first check and subscribes to pauses and to the frame update. A finished check
 * reports to OnCheckFinished, which stores the result and sets the time of the next check, and
 * CheckWhenDue starts that one from the update. A pause cancels the checks that got the pause
 * token, and resuming starts a new one at once.
 */
#include "client/infra/connectivity/has_internet_cached.h"

#include "client/contracts/notices.h"
#include "client/contracts/online_popups.h"
#include "client/utils/async/async_task_utils.h"
#include "client/utils/logs/execution_time_logger.h"
#include "client/utils/time/remote_time.h"
#include "platform/async/application.h"
#include "platform/device/application_events.h"
#include "platform/reactive/timing.h"

namespace client {

using platform::Application;
using platform::Task;

HasInternetCached::HasInternetCached(platform::IWebClient& web, const engine::ConnectivitySettings& settings,
                                     engine::IDebug& debug)
    : _pingService(Application::Loop()),
      _httpClientProvider(web),
      _checker(std::in_place, _pingService, _httpClientProvider, debug, settings, Application::Loop()) {}

void HasInternetCached::Initialize() {
  // Must come before the first check below: a result that arrives without this handler would
  // neither be stored nor plan the next check.
  _checker->AddConnectionCheckFinished([this](bool hasInternet) { OnCheckFinished(hasInternet); });
  platform::TheApplicationEvents()
      .PauseChanged.Add([this](bool isPaused) { OnPauseChanged(isPaused); })
      .AddTo(_disposables);
  platform::EveryUpdate().Subscribe([this](platform::Unit) { CheckWhenDue(); }).AddTo(_disposables);
  // The server's time is asked for again once there is a connection, because RemoteTime gives up after a minute.
  _hasInternetConnection
      .Subscribe([](bool hasInternet) {
        if (hasInternet) RemoteTime::HasInternetConnection().Forget();
      })
      .AddTo(_disposables);
  _firstCheck = Check(_untilPaused.Token());
}

Task<bool> HasInternetCached::HasInternetConnectionAtStart() {
  constexpr float Patience = 2;  // seconds
  // If the limit passes first, the value returned is the one the property holds at that moment.
  co_await AwaitWithTimeLimit(_firstCheck, Patience, /*logIfTimeout=*/false);
  co_return _hasInternetConnection.Value();
}

void HasInternetCached::Dispose() {
  // The subscriptions go first, so that no update or pause can call Check once the checker is
  // gone. After that, a direct call throws ScopeClosed.
  _disposables.Dispose();
  _checker.reset();
}

Task<bool> HasInternetCached::Check(std::optional<platform::CancellationToken> token) {
  if (!_checker) throw platform::ScopeClosed();
  // The exchange lets only the first call be timed. The hold lives as long as the coroutine, so
  // the time includes the awaited check.
  const platform::Hold timing = std::exchange(_firstInternetCheck, false)
                                    ? ExecutionTimeLogger::Create(ExecutionTimeLogType::FirstInternetCheck)
                                    : platform::Hold();
  _nextCheck.reset();
  co_return co_await _checker->DoesHaveInternetConnection(token);
}

Task<bool> HasInternetCached::CheckInternetConnectionAndShowNoConnectionPopup() {
  const std::string holder = "HasInternetCached " + std::to_string(++_checksWithPopup);
  const bool hasInternet = co_await WithLoadingScreen(Check(_untilPaused.Token()), holder, _needs->LoadingScreen);
  if (!hasInternet) _needs->Popup.ShowNoInternetPopup();
  co_return hasInternet;
}

void HasInternetCached::OnPauseChanged(bool isPaused) {
  _isApplicationPaused = isPaused;
  _nextCheck.reset();
  // A fresh source is put in place before the old one is cancelled, so checks started after the
  // pause get a token that isn't cancelled yet.
  if (isPaused) return std::exchange(_untilPaused, {}).Cancel();
  Check(_untilPaused.Token()).Forget();
}

void HasInternetCached::OnCheckFinished(bool hasInternet) {
  // Ignores the result, because a check that a pause interrupts always fails.
  if (_isApplicationPaused) return;
  // A check that ends at 100 s plans the next for 130 s if online and for 105 s if offline.
  _nextCheck = Application::Loop().Time(platform::Clock::Real) +
               (hasInternet ? TimeBetweenChecksWhenHasInternet : TimeBetweenChecksWhenHasNoInternet);
  _hasInternetConnection.Set(hasInternet);
}

void HasInternetCached::CheckWhenDue() {
  if (_nextCheck && Application::Loop().Time(platform::Clock::Real) >= *_nextCheck)
    Check(_untilPaused.Token()).Forget();
}

}  // namespace client
