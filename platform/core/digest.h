#pragma once

#include <string>
#include <string_view>

namespace platform {

// As `sha256sum` prints it.
std::string Sha256Hex(std::string_view bytes);

}  // namespace platform
