// Keeps a mix below full scale by turning all of it down and up again, which a pile of sounds survives unbent. It hears
// each sample a moment before it lets it out, so that it is never late.
#pragma once

#include <array>
#include <cstddef>

#include "platform/sound/stereo_sample.h"

namespace platform {

class Limiter {
 public:
  static constexpr float Ceiling = 0.8f;
  static constexpr std::size_t Delay = 128;  // samples

  // Gives back what came in a Delay ago.
  StereoSample Next(StereoSample sample);

 private:
  static constexpr std::size_t BlockSize = Delay / 2;

  void StartBlock();

  std::array<StereoSample, Delay> _held{};
  std::size_t _at = 0;
  float _loudest = 0;      // of the block that is coming in
  float _allowedNext = 1;  // for the block that came in before it
  float _gain = 1;
  float _slide = 0;
};

}  // namespace platform
