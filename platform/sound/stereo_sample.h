/*
 * Holds one moment of sound; arrays of it serve as interleaved floats, so Left must stay first.
 */
#pragma once

namespace platform {

struct StereoSample {
  float Left = 0;
  float Right = 0;
};

}  // namespace platform
