/*
 * Finds a response's header by name; the first match wins.
 */
#include "platform/web/web_client.h"

#include <algorithm>
#include <cctype>

namespace platform {

std::optional<std::string_view> WebResponse::Header(std::string_view name) const {
  const auto lower = [](unsigned char letter) { return std::tolower(letter); };
  for (const HttpHeader& header : Headers) {
    // The view points into Headers and is valid only while they stay unchanged.
    if (std::ranges::equal(header.Name, name, {}, lower, lower)) return header.Value;
  }
  return std::nullopt;
}

}  // namespace platform
