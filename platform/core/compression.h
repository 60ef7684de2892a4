// GZip, as any program reads and writes it. Both work on the caller's thread; a save takes a few milliseconds.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace platform {

std::string Compress(std::string_view bytes);

// Throws Exception for anything but one whole and sound GZip text, and for one that holds more than `maxSize` bytes: a
// few kilobytes can claim to be gigabytes.
std::string Decompress(std::string_view bytes, std::uint32_t maxSize = 64 << 20);

}  // namespace platform
