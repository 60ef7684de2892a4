// What all calls to the game's servers share: the address, JSON both ways, and that a failure is an answer like any
// other. Only a cancellation is thrown, by the caller's token or because the engine ends. Without a server every call
// ends at once, unanswered.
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

// Names the player to the profile and tournament servers.
inline constexpr char UserIdHeader[] = "user-id";

struct RestRequest {
  platform::HttpMethod Method = platform::HttpMethod::Get;
  std::string Path;  // with its query
  std::optional<platform::Guid> UserId = {};
  std::string JsonBody = {};
  std::chrono::milliseconds Timeout = platform::WebRequest().Timeout;
};

template <class T>
std::string ToWireJson(const T& record) {
  return platform::WriteJson(record, platform::JsonLayout::Wire);
}

// "2024-03-05T07:08:09Z": the reading as it is, whatever its kind, in whole seconds.
std::string ToIso8601(platform::DateTime dateTime);

class RestClient {
 public:
  RestClient(platform::IWebClient& web, const ApiClientSettings& settings) : _web(web), _settings(settings) {}
  ~RestClient() { CancelCalls(); }

  bool HasServer() const;

  // For a call that only has a status to tell. A success with a page or with broken JSON in it comes from something on
  // the way, such as a hotel's network, and counts as no answer.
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

  // Those that are on their way.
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
