// HTTP requests for the whole program. They are sent from the main loop, and their answers arrive on it.
//
// Errors are never exceptions: the answer then has the status 0. A request always ends, at the latest after its time
// limit. Only http and https addresses are allowed, including those of redirects.
#pragma once

#include <chrono>
#include <cstddef>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/async/cancellation.h"
#include "platform/async/task.h"

namespace platform {

enum class HttpMethod : std::uint8_t { Get, Head, Put, Post };

struct HttpHeader {
  std::string Name;
  std::string Value;
};

struct WebRequest {
  HttpMethod Method = HttpMethod::Get;
  std::string Url;
  std::vector<HttpHeader> Headers = {};
  std::string Body = {};  // for PUT and POST
  // In real time, for the request and its answer together.
  std::chrono::milliseconds Timeout = std::chrono::seconds(30);
};

struct WebResponse {
  int StatusCode = 0;  // 0 unless a complete answer has arrived
  std::vector<HttpHeader> Headers;
  std::string Body;
  std::string Error;  // why there is no answer; it never contains the address, which may be secret

  bool IsSuccessful() const { return StatusCode >= 200 && StatusCode <= 299; }
  // Upper and lower case are equal in the name.
  std::optional<std::string_view> Header(std::string_view name) const;
};

class IWebClient {
 public:
  virtual ~IWebClient() = default;

  // The task is cancelled with the token, and when the client is destroyed.
  virtual Task<WebResponse> Send(WebRequest request, CancellationToken token = {}) = 0;

  // The number of requests that were sent, but whose answer has not been handled on the loop, and that were not
  // cancelled.
  virtual std::size_t RequestsInFlight() const = 0;
};

}  // namespace platform
