/*
 * Builds short sounds from decaying sine waves and a band of noise. AddNote looks up the
 * instrument's timbre and sends each partial, and then the noise, through one shared loop over
 * blocks, which works out the level and leaves the waveform to a callback. Everything is added to
 * the buffer, so notes may overlap. Nothing is kept between calls, and the noise is seeded by its
 * frequency, so equal notes come out equal.
 */
#include "studio/synthesiser.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>
#include <random>
#include <utility>

#include "platform/core/exception.h"

namespace studio {
namespace {

constexpr float FullTurn = 2 * std::numbers::pi_v<float>;
// After 8 decays a partial is down to e^-8, about 0.0003 of its level, and is cut off there.
constexpr float DecaysUntilSilent = 8;
constexpr int BlockSize = 32;

struct Partial {
  float Ratio = 0;  // of the note's frequency
  float Gain = 0;
  float Decay = 0;  // seconds in which it falls to a third
};

struct Timbre {
  // Places left empty have a Gain of 0, and AddNote skips them.
  std::array<Partial, 4> Partials{};
  float Attack = 0.002f;
  // -0.42 starts at 58% of the pitch and rises, 0.7 starts at 170% and falls.
  float Bend = 0;   // the pitch starts this fraction off, and settles
  Partial Noise{};  // a band round a multiple of the note's frequency
};

constexpr Timbre Wood{.Partials{{{1, 1, 0.022f}, {2.57f, 0.4f, 0.011f}, {4.4f, 0.14f, 0.006f}}},
                      .Attack = 0.0007f,
                      .Bend = 0.06f,
                      .Noise{3, 0.4f, 0.004f}};
constexpr Timbre Drop{.Partials{{{1, 1, 0.042f}, {2, 0.08f, 0.02f}}}, .Bend = -0.42f};
constexpr Timbre Thump{.Partials{{{1, 1, 0.07f}, {2, 0.35f, 0.045f}, {3.1f, 0.12f, 0.02f}}}, .Bend = 0.7f};
constexpr Timbre Paper{.Attack = 0.014f, .Noise{1, 1.6f, 0.035f}};
// The modes of a small metal disc.
constexpr Timbre Coin{.Partials{{{1, 0.7f, 0.11f}, {1.73f, 1, 0.08f}, {2.33f, 0.7f, 0.06f}, {3.91f, 0.4f, 0.035f}}},
                      .Attack = 0.0005f,
                      .Noise{3, 0.3f, 0.003f}};

const Timbre& TimbreOf(Instrument instrument) {
  switch (instrument) {
    case Instrument::Wood:
      return Wood;
    case Instrument::Drop:
      return Drop;
    case Instrument::Thump:
      return Thump;
    case Instrument::Paper:
      return Paper;
    case Instrument::Coin:
      return Coin;
    default:
      throw platform::Exception("This instrument is a sampled one");
  }
}

// The cast cuts toward zero, so this holds for turns from 0 up, as all phases here are: 2.25 gives
// 0.25.
float Fraction(float turns) { return turns - static_cast<float>(static_cast<int>(turns)); }

// Within a thousandth.
float SineOfTurns(float turns) {
  const float x = 1 - 2 * Fraction(turns);
  // A parabola for each half of the wave, which the next line bends closer to a sine. A quarter
  // turn gives x = 0.5, rough = 1 and a result of 1; half a turn gives 0.
  const float rough = 4 * x * (1 - std::abs(x));
  return rough * (0.775f + 0.225f * std::abs(rough));
}

// White noise through a band-pass filter.
class NoiseBand {
 public:
  // The limit of 0.16 keeps the tuning just below 1, since this filter becomes unstable when tuned
  // too high.
  NoiseBand(float frequency, float sampleRate)
      : _random(static_cast<unsigned>(frequency)),
        _tuning(2 * std::sin(FullTurn / 2 * std::min(frequency / sampleRate, 0.16f))) {}

  float Next() {
    // Maps 0 to 2000 onto -1 to 1.
    const float white = static_cast<float>(_random() % 2001) / 1000 - 1;
    // The low part moves first, and the band then uses its new value; this order is part of the
    // filter. The 0.6 damps it, and a smaller value would make the band narrower.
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

void AddNote(std::span<float> samples, float sampleRate, Instrument instrument, float frequency, float gain) {
  const Timbre& timbre = TimbreOf(instrument);
  const float attackRate = 1 / (timbre.Attack * sampleRate);

  // Pitch and level are worked out for short blocks, so that the loop over a block's samples is plain enough to
  // vectorise.
  const auto add = [&](const Partial& partial, auto addBlock) {
    const auto audible = static_cast<std::size_t>(DecaysUntilSilent * partial.Decay * sampleRate);
    const auto levelAt = [&](float time) {
      return gain * partial.Gain * std::min(1.0f, time * attackRate) * std::exp(-time / (partial.Decay * sampleRate));
    };
    float level = 0;
    // Only whole blocks are written. Performance hands over spans in multiples of 64, so none of
    // them ends in a part of a block.
    for (std::size_t start = 0; start + BlockSize <= std::min(audible, samples.size()); start += BlockSize) {
      const float next = levelAt(static_cast<float>(start + BlockSize));
      addBlock(&samples[start], static_cast<float>(start) / sampleRate, level, (next - level) / BlockSize);
      // The next block starts at the level where this one ended; a jump would be heard as a click.
      level = next;
    }
  };

  for (const Partial& partial : timbre.Partials) {
    const float steadyStep = frequency * partial.Ratio / sampleRate;
    // Skips empty partials and those near half the sample rate, beyond which they would fold back
    // as wrong tones. At 48000 samples a second the limit is 19200 Hz.
    if (partial.Gain == 0 || steadyStep > 0.4f) continue;
    add(partial, [&, phase = 0.0f](float* block, float seconds, float level, float slide) mutable {
      // After 0.2 seconds the bend has shrunk to about a 70000th and is taken as 0.
      const float bend = seconds < 0.2f ? timbre.Bend * std::exp(-seconds / 0.018f) : 0;
      const float step = steadyStep * (1 + bend);
      // Takes the phase of this block and stores that of the next, so the wave runs on without a
      // break even while the pitch bends. Keeping only the fraction preserves the precision of the
      // float.
      const float first = std::exchange(phase, Fraction(phase + step * BlockSize));
      for (int i = 0; i < BlockSize; ++i) block[i] += SineOfTurns(first + step * i) * (level + slide * i);
    });
  }
  if (timbre.Noise.Gain > 0) {
    NoiseBand noise(frequency * timbre.Noise.Ratio, sampleRate);
    // Captured by reference, so the filter's state carries on from block to block.
    add(timbre.Noise, [&noise](float* block, float, float level, float slide) {
      for (int i = 0; i < BlockSize; ++i) block[i] += noise.Next() * (level + slide * i);
    });
  }
}

}  // namespace studio
