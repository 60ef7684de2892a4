// How loud something is heard, by the measure of broadcasters (EBU R 128).
#pragma once

#include <ebur128.h>

#include <memory>
#include <span>

#include "platform/sound/recording.h"

namespace studio {

class Meter {
 public:
  Meter();

  void Hear(std::span<const platform::StereoSample> samples);

  float Whole() const;   // LUFS, without the silences
  float Moment() const;  // LUFS, of the last 0.4 seconds
  float Peak() const;    // decibels of full scale, also between samples

 private:
  std::unique_ptr<ebur128_state, void (*)(ebur128_state*)> _state;
};

struct Loudness {
  float Whole = 0;
  float Loudest = 0;  // of all moments
  float Peak = 0;
};

Loudness Measure(std::span<const platform::StereoSample> samples);

}  // namespace studio
