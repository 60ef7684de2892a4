// Calculates with the channels of two neighbouring pixels at once. The compiler uses the processor's vector
// instructions for this.
#pragma once

#include <bit>
#include <cstdint>

namespace platform {

using Channels = std::uint16_t __attribute__((vector_size(16)));
using ChannelBytes = std::uint8_t __attribute__((vector_size(8)));

inline Channels Unpacked(std::uint64_t pixels) {
  return __builtin_convertvector(std::bit_cast<ChannelBytes>(pixels), Channels);
}
// Each channel must fit into eight bits.
inline ChannelBytes Packed(Channels channels) { return __builtin_convertvector(channels, ChannelBytes); }
inline std::uint64_t PixelsOf(ChannelBytes channels) { return std::bit_cast<std::uint64_t>(channels); }

inline std::uint64_t Pair(std::uint32_t left, std::uint32_t right) { return left | std::uint64_t{right} << 32; }

}  // namespace platform
