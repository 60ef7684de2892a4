// Bytes as text, in the standard alphabet and with padding.
#pragma once

#include <string>
#include <string_view>

namespace platform {

std::string ToBase64(std::string_view bytes);

// White space is passed over. Throws Exception for any other character that doesn't belong, and for a wrong length.
std::string FromBase64(std::string_view text);

}  // namespace platform
