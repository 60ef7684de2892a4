// What all calls to the game's servers have in common: the address, and JSON for requests and answers. Errors are
// returned like other answers. Only cancellations are thrown, if the caller's token is cancelled or the engine ends. If
// no server is set, every call ends at once without an answer.
#pragma once

#include <optional>
#include <string>

#include "engine/meta/online/rest_response.h"
#include "platform/core/date_time.h"
#include "platform/core/guid.h"
#include "platform/core/json.h"
#include "platform/web/web_client.h"

namespace engine {

struct ApiClientSettings;

// Identifies the player to the profile and tournament servers.
inline constexpr char UserIdHeader[] = "user-id";

struct RestRequest {
  platform::HttpMethod Method = platform::HttpMethod::Get;
  std::string Path;  // including its query
  std::optional<platform::Guid> UserId = {};
  std::string JsonBody = {};
  std::chrono::milliseconds Timeout = platform::WebRequest().Timeout;
};

template <class T>
std::string ToWireJson(const T& record) {
  return platform::WriteJson(record, platform::JsonLayout::Wire);
}

// Returns for example "2024-03-05T07:08:09Z". Uses the time without any conversion, even if it is not in UTC, and drops
// fractions of a second.
std::string ToIso8601(platform::DateTime dateTime);

class RestClient {
 public:
  RestClient(platform::IWebClient& web, const ApiClientSettings& settings) : _web(web), _settings(settings) {}
  ~RestClient() { CancelCalls(); }

  bool HasServer() const;

  // For calls that return only a status. A successful answer that contains a web page or broken JSON counts as no
  // answer, because it comes from something between the device and the server, such as a hotel's network.
  platform::Task<RestResponse> Execute(RestRequest request, platform::CancellationToken token = {});

  template <class T>
  platform::Task<RestResponseWith<T>> Fetch(RestRequest request, platform::CancellationToken token = {}) {
    const platform::WebResponse answer = co_await Send(std::move(request), std::move(token));
    RestResponseWith<T> response{StatusOf(answer), {}};
    if (T data{}; response.IsSuccessful() && TryRead(answer, platform::TypeOf<T>(), &data, response)) {
      response.Data = std::move(data);
    }
    co_return response;
  }

  // Cancels all running calls.
  void CancelCalls() { std::exchange(_calls, platform::CancellationSource()).Cancel(); }

 private:
  platform::Task<platform::WebResponse> Send(RestRequest request, platform::CancellationToken token);
  static RestResponse StatusOf(const platform::WebResponse& answer);
  static bool TryRead(const platform::WebResponse& answer, const platform::Type& type, void* data,
                      RestResponse& response);

  platform::IWebClient& _web;
  const ApiClientSettings& _settings;
  platform::CancellationSource _calls;
};

}  // namespace engine
