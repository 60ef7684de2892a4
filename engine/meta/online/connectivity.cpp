/*
 * Runs three probes at once, an echo and two page fetches, and reports a connection as soon as one
 * succeeds. Callers that arrive during a check share its task in _check, and when it ends the
 * registered handlers hear the result. A probe turns its own errors into false, so a failed one
 * only leaves the decision to the others. The destructor cancels _closing, which ends a running
 * check with an exception instead of a result.
 */
#include "engine/meta/online/connectivity.h"

#include "engine/foundations/debug.h"
#include "engine/meta/online/settings.h"
#include "platform/async/task_extensions.h"
#include "platform/async/time_limit.h"
#include "platform/web/echo.h"
#include "platform/web/web_client.h"

namespace engine {

using platform::CancellationToken;
using platform::Task;

namespace {

// For each of the three requests of a check. A player who buys something waits for the check.
constexpr std::chrono::milliseconds RequestTimeLimit{7500};
// For the whole check, but only if the caller brings no token of their own.
constexpr std::chrono::milliseconds CheckTimeLimit{2500};

}  // namespace

Task<bool> PingService::TryPing(std::string host, CancellationToken cancellationToken) const {
  const platform::TimeLimit limit(_loop, RequestTimeLimit, cancellationToken);
  try {
    co_return co_await platform::SendEcho(_loop, std::move(host), limit.Token());
  } catch (const std::exception&) {
    co_return false;
  }
}

Task<bool> ConnectionChecker::DoesHaveInternetConnection(std::optional<CancellationToken> cancellationToken) {
  // A caller who joins gets the result of the running check, and their own token has no effect on
  // it.
  if (_check) co_return co_await *_check;
  _check = DoesHaveInternetConnectionInternal(std::move(cancellationToken));
  const bool isConnected = co_await *_check;
  // Cleared before the handlers run, so that a handler that asks again starts a new check instead
  // of getting the old result.
  _check.reset();
  // Uses a copy, because a handler may add and remove handlers.
  for (const auto& [number, handler] : std::map(_handlers)) {
    // A handler that an earlier one has removed is still in the copy, but must not be called any
    // more.
    if (_handlers.contains(number)) handler(isConnected);
  }
  co_return isConnected;
}

std::uint64_t ConnectionChecker::AddConnectionCheckFinished(std::function<void(bool)> handler) {
  _handlers[_nextHandler] = std::move(handler);
  return _nextHandler++;
}

Task<bool> ConnectionChecker::DoesHaveInternetConnectionInternal(std::optional<CancellationToken> cancellationToken) {
  // A copy in the coroutine, because the checker may be gone when the check resumes.
  const CancellationToken closing = _closing.Token();
  std::optional<platform::TimeLimit> limit;
  // The limit is stored outside the condition, so that its timer lives as long as the check.
  if (!cancellationToken) cancellationToken = limit.emplace(_loop, CheckTimeLimit).Token();
  const platform::LinkedCancellation check{*cancellationToken, closing};
  if (check.Token().IsCancelled()) co_return false;

  bool isConnected = false;
  try {
    std::vector<Task<bool>> probes{_pingService.TryPing(_settings.PingIpAddress, check.Token()),
                                   TryGetUrl(_settings.HttpGetAddress, check.Token()),
                                   TryGetUrl(_settings.HttpsGetAddress, check.Token())};
    // False doesn't end the loop. If the echo fails after 100 ms and a page arrives after 300 ms,
    // the result is true and the third probe is cancelled. A finished probe must be erased, or
    // WhenAny would report it again at once.
    while (!isConnected && !probes.empty() && !check.Token().IsCancelled()) {
      const std::size_t first = co_await platform::WhenAny({probes.begin(), probes.end()});
      isConnected = probes[first].Result();
      probes.erase(probes.begin() + first);
    }
  } catch (const std::exception& exception) {
    _debug.Log(exception);
  }
  check.Cancel();  // the slower checks are no longer needed
  // Throwing here keeps DoesHaveInternetConnection from touching _check and the handlers of a
  // destroyed checker.
  closing.ThrowIfCancelled();
  co_return isConnected;
}

Task<bool> ConnectionChecker::TryGetUrl(std::string url, CancellationToken token) {
  // An empty address counts as a failed probe, and no request is sent.
  if (url.empty()) co_return false;
  try {
    co_return (co_await _web.Send({.Url = std::move(url), .Timeout = RequestTimeLimit}, std::move(token)))
        .IsSuccessful();
  } catch (const std::exception&) {
    co_return false;
  }
}

}  // namespace engine
