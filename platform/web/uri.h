// Addresses, as RFC 3986 has them.
#pragma once

#include <string>
#include <string_view>

namespace platform {

// Makes any text fit to be one value of a query: all but letters, digits and "-._~" is percent-encoded.
std::string EscapeUriData(std::string_view text);
std::string UnescapeUriData(std::string_view text);

// Where a link leads that stands on the page `base`. Throws Exception unless that is an absolute address.
std::string ResolveUri(const std::string& base, const std::string& reference);

}  // namespace platform
