/*
 * Builds the web request for a call, sends it, and turns the raw answer into a status or data.
 * Execute and the header's Fetch both go through Send, which links the caller's token with the
 * client's own, so that CancelCalls also reaches them. Execute then tests a successful answer for
 * rubbish, while Fetch hands it to TryRead, which insists on a JSON media type.
 */
#include "engine/meta/online/rest_client.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/meta/online/settings.h"
#include "platform/async/time_limit.h"
#include "platform/web/uri.h"

namespace engine {

using platform::CancellationToken;
using platform::Task;
using platform::WebResponse;

namespace {

// Returns for example "text/html" for "Text/HTML; charset=utf-8".
std::string MediaTypeOf(const WebResponse& answer) {
  const std::string_view header = answer.Header("Content-Type").value_or("");
  // Without a semicolon or space, find_first_of gives npos and substr keeps the whole header. A
  // missing header gives an empty type.
  std::string type(header.substr(0, header.find_first_of("; ")));
  std::ranges::transform(type, type.begin(), [](unsigned char letter) { return std::tolower(letter); });
  return type;
}

bool IsJsonMediaType(std::string_view type) {
  return type == "application/json" || type == "text/json" || type == "text/x-json" || type == "text/javascript" ||
         type.ends_with("+json");
}

// The server's answer to a call without data may be anything except a web page or broken JSON.
bool IsRubbish(const WebResponse& answer) {
  const std::string type = MediaTypeOf(answer);
  // An empty body or a type other than JSON is rubbish only if declared as text/html, so plain
  // text passes.
  if (answer.Body.empty() || !IsJsonMediaType(type)) return type == "text/html";
  try {
    bool anything = false;
    platform::ReadJson(answer.Body, anything);
    return false;
  } catch (const platform::JsonSyntaxError&) {
    return true;
  }
}

}  // namespace

std::string ToIso8601(platform::DateTime dateTime) {
  const platform::TimeSpan time = dateTime.TimeOfDay();
  return fmt::format("{:04}-{:02}-{:02}T{:02}:{:02}:{:02}Z", dateTime.Year(), dateTime.Month(), dateTime.Day(),
                     time.Hours(), time.Minutes(), time.Seconds());
}

bool RestClient::HasServer() const { return _settings.HasServer(); }

Task<RestResponse> RestClient::Execute(RestRequest request, CancellationToken token) {
  const WebResponse answer = co_await Send(std::move(request), std::move(token));
  if (answer.IsSuccessful() && IsRubbish(answer)) {
    co_return RestResponse{HttpStatus::NoAnswer, "What came is not the server's answer"};
  }
  co_return StatusOf(answer);
}

Task<WebResponse> RestClient::Send(RestRequest request, CancellationToken token) {
  const platform::LinkedCancellation cancellation{token, _calls.Token()};
  // Comes before the server check, so a cancelled call throws even if no server is set.
  cancellation.Token().ThrowIfCancelled();
  if (!HasServer()) co_return WebResponse{.Headers = {}, .Body = {}, .Error = "No server is set"};

  platform::WebRequest toSend{request.Method,
                              platform::ResolveUri(_settings.BaseUrl, request.Path),
                              {{"Accept", "application/json"}},
                              std::move(request.JsonBody),
                              request.Timeout};
  if (request.UserId) toSend.Headers.push_back({UserIdHeader, request.UserId->ToString()});
  // Looks at the body in toSend, because request.JsonBody has already been moved from.
  if (!toSend.Body.empty()) toSend.Headers.push_back({"Content-Type", "application/json"});
  // Awaits here instead of handing on the task, so that the linked cancellation lives until the
  // call ends.
  co_return co_await _web.Send(std::move(toSend), cancellation.Token());
}

RestResponse RestClient::StatusOf(const WebResponse& answer) { return {answer.StatusCode, answer.Error}; }

bool RestClient::TryRead(const WebResponse& answer, const platform::Type& type, void* data, RestResponse& response) {
  // Set in advance for both failures below, a wrong media type and broken JSON. Parsed JSON
  // replaces it.
  response.ErrorMessage = "The server's answer is not JSON";
  if (!IsJsonMediaType(MediaTypeOf(answer))) return false;
  try {
    const std::vector<platform::JsonProblem> problems = platform::ReadJson(answer.Body, type, data);
    // Names only the first problem's path. Data may be partly filled by then, and Fetch discards
    // it on false.
    response.ErrorMessage =
        problems.empty() ? "" : fmt::format("The server's answer cannot be read at \"{}\"", problems.front().Path);
    return problems.empty();
  } catch (const platform::JsonSyntaxError&) {
    return false;
  }
}

}  // namespace engine
