#include "studio/loudness.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace studio {

using platform::Recording;
using platform::StereoSample;

Meter::Meter()
    : _state(ebur128_init(2, Recording::SampleRate, EBUR128_MODE_I | EBUR128_MODE_TRUE_PEAK),
             [](ebur128_state* state) { ebur128_destroy(&state); }) {}

void Meter::Hear(std::span<const StereoSample> samples) {
  if (!samples.empty()) ebur128_add_frames_float(_state.get(), &samples[0].Left, samples.size());
}

float Meter::Whole() const {
  double loudness = 0;
  ebur128_loudness_global(_state.get(), &loudness);
  return static_cast<float>(loudness);
}

float Meter::Moment() const {
  double loudness = 0;
  ebur128_loudness_momentary(_state.get(), &loudness);
  return static_cast<float>(loudness);
}

float Meter::Peak() const {
  double peaks[2] = {0, 0};
  for (unsigned side = 0; side < 2; ++side) ebur128_true_peak(_state.get(), side, &peaks[side]);
  return static_cast<float>(20 * std::log10(std::max({peaks[0], peaks[1], 1e-6})));
}

Loudness Measure(std::span<const StereoSample> samples) {
  constexpr std::size_t Step = Recording::SampleRate / 100;
  constexpr int StepsOfAMoment = 40;
  Meter meter;
  float loudest = -HUGE_VALF;
  const auto hear = [&](std::span<const StereoSample> some) {
    meter.Hear(some);
    loudest = std::max(loudest, meter.Moment());
  };
  for (std::size_t i = 0; i < samples.size(); i += Step) hear(samples.subspan(i, std::min(Step, samples.size() - i)));
  // A short sound is heard with the silence behind it.
  constexpr std::array<StereoSample, Step> Silence{};
  for (int i = 0; i < StepsOfAMoment; ++i) hear(Silence);
  return {meter.Whole(), loudest, meter.Peak()};
}

}  // namespace studio
