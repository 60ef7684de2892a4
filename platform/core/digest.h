#pragma once

#include <string>
#include <string_view>

namespace platform {

// In the format of `sha256sum`.
std::string Sha256Hex(std::string_view bytes);

}  // namespace platform
