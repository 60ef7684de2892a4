/*
 * Synthesises notes from decaying sine waves and a band of noise, described by a table of timbres.
 * AddNote first works out how long the note rings. Then one helper goes through the samples in
 * blocks and computes the level, while the function passed to it adds the wave of a partial or the
 * noise.
 */
#include "platform/sound/instruments.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>
#include <random>
#include <utility>

namespace platform {
namespace {

constexpr float FullTurn = 2 * std::numbers::pi_v<float>;
constexpr float DecaysUntilSilent = 5.5f;
constexpr int BlockSize = 32;

struct Partial {
  float Ratio = 0;  // of the note's frequency
  float Gain = 0;
  float Decay = 0;  // seconds in which it falls to a third
};

struct Timbre {
  std::array<Partial, 4> Partials{};  // the first rings longest
  float Attack = 0.002f;
  float Release = 0;  // for what is blown or damped: it fades in this time once the note is let go
  float Bend = 0;     // the pitch starts this fraction off, and settles
  float Vibrato = 0;
  Partial Noise{};  // a band round a multiple of the note's frequency
};

// In the order of Instrument.
constexpr Timbre Timbres[] = {
    {.Partials{{{1, 1, 0.022f}, {2.57f, 0.4f, 0.011f}, {4.4f, 0.14f, 0.006f}}},
     .Attack = 0.0007f,
     .Bend = 0.06f,
     .Noise{3, 0.4f, 0.004f}},
    {.Partials{{{1, 1, 0.042f}, {2, 0.08f, 0.02f}}}, .Bend = -0.42f},
    {.Partials{{{1, 1, 0.07f}, {2, 0.35f, 0.045f}, {3.1f, 0.12f, 0.02f}}}, .Bend = 0.7f},
    {.Attack = 0.014f, .Noise{1, 1.6f, 0.035f}},
    {.Partials{{{1, 1, 0.45f}, {2.01f, 0.32f, 0.3f}, {2.76f, 0.2f, 0.17f}, {5.4f, 0.07f, 0.05f}}}},
    {.Partials{{{1, 1, 0.16f}, {2, 0.12f, 0.09f}, {4.07f, 0.09f, 0.035f}}}},
    {.Partials{{{1, 1, 0.17f}, {3.98f, 0.2f, 0.035f}, {9.2f, 0.04f, 0.01f}}}},
    {.Partials{{{1, 1, 0.5f}, {2, 0.38f, 0.28f}, {3, 0.15f, 0.15f}, {4.01f, 0.07f, 0.08f}}}, .Attack = 0.004f},
    {.Partials{{{1, 1, 0.9f}, {2, 0.5f, 0.5f}, {3, 0.17f, 0.22f}}}, .Attack = 0.01f, .Release = 0.15f},
    {.Partials{{{1, 1, 5}, {2, 0.17f, 4}, {3, 0.06f, 3}}},
     .Attack = 0.06f,
     .Release = 0.16f,
     .Vibrato = 0.004f,
     .Noise{2, 0.035f, 0.3f}},
    {.Partials{{{1, 0.7f, 12}, {1.004f, 0.3f, 12}, {1.997f, 0.18f, 8}, {3, 0.05f, 5}}}, .Attack = 0.7f, .Release = 1},
};
static_assert(std::size(Timbres) == NamedValues<Instrument>().size());

// For values from 0 on: the conversion cuts towards zero, so -0.25 would stay -0.25.
float Fraction(float turns) { return turns - static_cast<float>(static_cast<int>(turns)); }

// Within a thousandth.
float SineOfTurns(float turns) {
  const float x = 1 - 2 * Fraction(turns);
  // A parabola with the right zeros and peaks, which the next line bends towards the sine. For an
  // eighth of a turn, x and rough are 0.75 and the result is 0.708; the sine is 0.707.
  const float rough = 4 * x * (1 - std::abs(x));
  return rough * (0.775f + 0.225f * std::abs(rough));
}

// White noise through a band-pass filter.
class NoiseBand {
 public:
  // The frequency is the seed, so the same note gets the same noise each time. The limit of 0.16
  // keeps the tuning below 0.97, where this filter is stable.
  NoiseBand(float frequency, float sampleRate)
      : _random(static_cast<unsigned>(frequency)),
        _tuning(2 * std::sin(FullTurn / 2 * std::min(frequency / sampleRate, 0.16f))) {}

  float Next() {
    const float white = static_cast<float>(_random() % 2001) / 1000 - 1;
    _low += _tuning * _band;
    _band += _tuning * (white - _low - 0.6f * _band);
    return _band;
  }

 private:
  std::minstd_rand _random;
  float _tuning;
  float _low = 0;
  float _band = 0;
};

}  // namespace

float RingingTime(Instrument instrument, float held) {
  const Timbre& timbre = Timbres[static_cast<int>(instrument)];
  // Without a release, `held` has no influence: a first decay of 0.45 s gives about 2.5 s. The
  // noise counts too, because a timbre may have no partials.
  if (timbre.Release > 0) return held + timbre.Release;
  return DecaysUntilSilent * std::max(timbre.Partials[0].Decay, timbre.Noise.Decay);
}

void AddNote(std::span<float> samples, float sampleRate, Instrument instrument, float frequency, float held,
             float gain) {
  const Timbre& timbre = Timbres[static_cast<int>(instrument)];
  const float length = RingingTime(instrument, held) * sampleRate;
  const float attackRate = 1 / (timbre.Attack * sampleRate);
  // At least 0.02 s, so that a note without a release also ends at zero instead of breaking off.
  const float releaseRate = 1 / (std::max(timbre.Release, 0.02f) * sampleRate);

  // Pitch and level are worked out for short blocks, so that the loop over a block's samples is plain enough to
  // vectorise.
  const auto add = [&](const Partial& partial, auto addBlock) {
    // Saves work on partials that fade early: a decay of 0.05 s ends after 0.41 s, even if the
    // note rings for 2.5 s.
    const auto audible =
        static_cast<std::size_t>(std::min(length, 1.5f * DecaysUntilSilent * partial.Decay * sampleRate));
    const auto levelAt = [&](float time) {
      const float envelope = std::min({1.0f, time * attackRate, (length - time) * releaseRate});
      return gain * partial.Gain * envelope * std::exp(-time / (partial.Decay * sampleRate));
    };
    float level = 0;
    for (std::size_t start = 0; start + BlockSize <= std::min(audible, samples.size()); start += BlockSize) {
      const float next = levelAt(static_cast<float>(start + BlockSize));
      addBlock(&samples[start], static_cast<float>(start) / sampleRate, level, (next - level) / BlockSize);
      level = next;
    }
  };

  for (const Partial& partial : timbre.Partials) {
    const float steadyStep = frequency * partial.Ratio / sampleRate;
    // Unused entries have no gain. A wave above half the sample rate would fold back to a wrong
    // pitch, and 0.4 stays clear of that.
    if (partial.Gain == 0 || steadyStep > 0.4f) continue;
    add(partial, [&, phase = 0.0f](float* block, float seconds, float level, float slide) mutable {
      const float bend = seconds < 0.2f ? timbre.Bend * std::exp(-seconds / 0.018f) : 0;
      const float step = steadyStep * (1 + bend + timbre.Vibrato * SineOfTurns(5.2f * seconds));
      // Keeps the phase for the next block without its whole turns, because a growing float would
      // lose precision.
      const float first = std::exchange(phase, Fraction(phase + step * BlockSize));
      for (int i = 0; i < BlockSize; ++i) block[i] += SineOfTurns(first + step * i) * (level + slide * i);
    });
  }
  if (timbre.Noise.Gain > 0) {
    // Created outside of the function below, so that the filter's state carries over from block to
    // block.
    NoiseBand noise(frequency * timbre.Noise.Ratio, sampleRate);
    add(timbre.Noise, [&noise](float* block, float, float level, float slide) {
      for (int i = 0; i < BlockSize; ++i) block[i] += noise.Next() * (level + slide * i);
    });
  }
}

}  // namespace platform
