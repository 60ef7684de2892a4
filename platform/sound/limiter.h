// Prevents the mix from exceeding the maximum level by lowering the volume for a moment. Unlike cutting off the peaks,
// this doesn't distort loud groups of sounds. The output is slightly delayed, so that the volume is lowered in time.
#pragma once

#include <array>
#include <cstddef>

#include "platform/sound/stereo_sample.h"

namespace platform {

class Limiter {
 public:
  static constexpr float Ceiling = 0.8f;
  static constexpr std::size_t Delay = 128;  // in samples

  // Returns the sample from `Delay` samples ago.
  StereoSample Next(StereoSample sample);

 private:
  static constexpr std::size_t BlockSize = Delay / 2;

  void StartBlock();

  std::array<StereoSample, Delay> _held{};
  std::size_t _at = 0;
  float _loudest = 0;      // in the block that is being received
  float _allowedNext = 1;  // the allowed gain for the previous block
  float _gain = 1;
  float _slide = 0;
};

}  // namespace platform
