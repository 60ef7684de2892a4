// Bytes as text, in the standard alphabet and with padding.
#pragma once

#include <string>
#include <string_view>

namespace platform {

std::string ToBase64(std::string_view bytes);

// White space is ignored. Throws an Exception for other invalid characters and for a wrong length.
std::string FromBase64(std::string_view text);

}  // namespace platform
