// Whether the internet can be reached: an echo and two small pages are asked at once, and the first answer is enough.
// Nothing here throws; whatever goes wrong means no.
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

// The one web client, for whoever asks something of others than the game's servers.
struct HttpClientProvider {
  explicit HttpClientProvider(platform::IWebClient& httpClient) : HttpClient(httpClient) {}

  platform::IWebClient& HttpClient;
};

class PingService {
 public:
  explicit PingService(platform::MainLoop& loop) : _loop(loop) {}

  // The host is a name or an address.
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
  // Cancels those who still wait.
  ~ConnectionChecker() { _closing.Cancel(); }

  // Who asks during a check shares its answer. Without a token a check gives up after two and a half seconds.
  platform::Task<bool> DoesHaveInternetConnection(std::optional<platform::CancellationToken> cancellationToken = {});

  // The handler hears the answer of every check, until it is removed by the number that is returned.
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
