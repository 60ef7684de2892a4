// HTTP for the whole program. Requests are sent from the main loop, and their answers arrive on it.
//
// Whatever goes wrong on the way is an answer with status 0, not an exception; a request always ends, at the latest
// with its time-out. Only http and https addresses are followed, also through redirects.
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
  std::string Body = {};                                         // of PUT and POST
  std::chrono::milliseconds Timeout = std::chrono::seconds(30);  // in real time, for the whole exchange
};

struct WebResponse {
  int StatusCode = 0;  // 0 unless a whole answer arrived
  std::vector<HttpHeader> Headers;
  std::string Body;
  std::string Error;  // why none did; it never quotes the address, which may be a secret

  bool IsSuccessful() const { return StatusCode >= 200 && StatusCode <= 299; }
  // The name counts in either case.
  std::optional<std::string_view> Header(std::string_view name) const;
};

class IWebClient {
 public:
  virtual ~IWebClient() = default;

  // The task is cancelled with the token, and when the client goes.
  virtual Task<WebResponse> Send(WebRequest request, CancellationToken token = {}) = 0;

  // Sent, and neither answered on the loop nor cancelled yet.
  virtual std::size_t RequestsInFlight() const = 0;
};

}  // namespace platform
