#include "platform/sound/instruments.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>
#include <random>

namespace platform {
namespace {

constexpr float FullTurn = 2 * std::numbers::pi_v<float>;
constexpr float DecaysUntilSilent = 5.5f;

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

// Within a thousandth, for a phase in turns from 0 to 1.
float SineOfTurns(float turns) {
  const float x = 1 - 2 * turns;
  const float rough = 4 * x * (1 - std::abs(x));
  return rough * (0.775f + 0.225f * std::abs(rough));
}

float Wrapped(float turns) { return turns >= 1 ? turns - 1 : turns; }

// White noise through a band-pass filter.
class NoiseBand {
 public:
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
  if (timbre.Release > 0) return held + timbre.Release;
  return DecaysUntilSilent * std::max(timbre.Partials[0].Decay, timbre.Noise.Decay);
}

void AddNote(std::span<float> samples, float sampleRate, Instrument instrument, float frequency, float held,
             float gain) {
  const Timbre& timbre = Timbres[static_cast<int>(instrument)];
  const float length = RingingTime(instrument, held) * sampleRate;
  const float attackRate = 1 / (timbre.Attack * sampleRate);
  const float releaseRate = 1 / (std::max(timbre.Release, 0.02f) * sampleRate);
  const auto fadeOf = [sampleRate](float decay) { return std::exp(-1 / (decay * sampleRate)); };

  const auto add = [&](const Partial& partial, auto wave) {
    const auto count = static_cast<std::size_t>(std::min(length, 2 * DecaysUntilSilent * partial.Decay * sampleRate));
    const float fade = fadeOf(partial.Decay);
    float level = gain * partial.Gain;
    float time = 0;
    for (float& sample : samples.first(std::min(count, samples.size()))) {
      sample += wave() * level * std::min({1.0f, time * attackRate, (length - time) * releaseRate});
      level *= fade;
      time += 1;
    }
  };

  const float bendFade = fadeOf(0.018f);
  const float vibratoStep = 5.2f / sampleRate;
  for (const Partial& partial : timbre.Partials) {
    const float step = frequency * partial.Ratio / sampleRate;
    if (partial.Gain == 0 || step > 0.4f) continue;
    add(partial, [&, phase = 0.0f, bend = timbre.Bend, vibrato = 0.0f]() mutable {
      vibrato = Wrapped(vibrato + vibratoStep);
      bend *= bendFade;
      phase = Wrapped(phase + step * (1 + bend + timbre.Vibrato * SineOfTurns(vibrato)));
      return SineOfTurns(phase);
    });
  }
  if (timbre.Noise.Gain > 0) {
    add(timbre.Noise,
        [noise = NoiseBand(frequency * timbre.Noise.Ratio, sampleRate)]() mutable { return noise.Next(); });
  }
}

}  // namespace platform
