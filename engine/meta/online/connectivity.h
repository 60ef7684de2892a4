// Checks whether the internet can be reached. It sends an echo request and fetches two small pages at the same time,
// and the first answer is enough. Nothing here throws: every error counts as no connection.
#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <optional>
#include <string>

#include "platform/async/cancellation.h"
#include "platform/async/task.h"

namespace platform {
class IWebClient;
class MainLoop;
}  // namespace platform

namespace engine {

class IDebug;
struct ConnectivitySettings;

// The shared web client for all requests that don't go to the game's servers.
struct HttpClientProvider {
  explicit HttpClientProvider(platform::IWebClient& httpClient) : HttpClient(httpClient) {}

  platform::IWebClient& HttpClient;
};

class PingService {
 public:
  explicit PingService(platform::MainLoop& loop) : _loop(loop) {}

  // `host` is a name or an IP address.
  platform::Task<bool> TryPing(std::string host, platform::CancellationToken cancellationToken) const;

 private:
  platform::MainLoop& _loop;
};

class ConnectionChecker {
 public:
  ConnectionChecker(const PingService& pingService, const HttpClientProvider& httpClientProvider, IDebug& debug,
                    const ConnectivitySettings& settings, platform::MainLoop& loop)
      : _pingService(pingService),
        _web(httpClientProvider.HttpClient),
        _debug(debug),
        _settings(settings),
        _loop(loop) {}
  // Cancels checks that are still running.
  ~ConnectionChecker() { _closing.Cancel(); }

  // If a check is running already, its result is shared. Without a token, a check is cancelled after two and a half
  // seconds.
  platform::Task<bool> DoesHaveInternetConnection(std::optional<platform::CancellationToken> cancellationToken = {});

  // The handler is called with the result of every check. The returned number is for removing it.
  std::uint64_t AddConnectionCheckFinished(std::function<void(bool)> handler);
  void RemoveConnectionCheckFinished(std::uint64_t number) { _handlers.erase(number); }

 private:
  platform::Task<bool> DoesHaveInternetConnectionInternal(std::optional<platform::CancellationToken> cancellationToken);
  platform::Task<bool> TryGetUrl(std::string url, platform::CancellationToken token);

  const PingService& _pingService;
  platform::IWebClient& _web;
  IDebug& _debug;
  const ConnectivitySettings& _settings;
  platform::MainLoop& _loop;
  platform::CancellationSource _closing;
  std::optional<platform::Task<bool>> _check;
  std::map<std::uint64_t, std::function<void(bool)>> _handlers;
  std::uint64_t _nextHandler = 0;
};

}  // namespace engine
