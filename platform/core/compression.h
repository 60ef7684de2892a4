// GZip, in the format that all programs use. Both functions run on the caller's thread. A save takes a few
// milliseconds.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace platform {

std::string Compress(std::string_view bytes);

// Throws an Exception if the bytes are not one complete and valid GZip file, or if the result is larger than `maxSize`.
// The limit is needed because a few kilobytes can expand to gigabytes.
std::string Decompress(std::string_view bytes, std::uint32_t maxSize = 64 << 20);

}  // namespace platform
