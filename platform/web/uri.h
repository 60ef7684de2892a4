// Functions for web addresses, according to RFC 3986.
#pragma once

#include <string>
#include <string_view>

namespace platform {

// Encodes a text as a value in a query. All characters except letters, digits and "-._~" are percent-encoded.
std::string EscapeUriData(std::string_view text);
std::string UnescapeUriData(std::string_view text);

// Returns the absolute address of a link on the page `base`. Throws an Exception if `base` is not an absolute address.
std::string ResolveUri(const std::string& base, const std::string& reference);

}  // namespace platform
