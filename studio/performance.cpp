/*
 * Turns a score into finished stereo samples and saves them with the tags that describe them.
 * Perform sizes the buffer, plays each part on a sampled or a synthesised instrument, and mixes it
 * in by level and seat. Echo, fade and mastering then work on the whole mix in that order, so the
 * fade also catches the echo and the loudness is measured on what is left. Loops take a different
 * path from single sounds: their notes are repeated past one round and nothing is faded.
 */
#include "studio/performance.h"

#include <fmt/core.h>

#include <algorithm>
#include <array>
#include <cmath>

#include "platform/sound/limiter.h"
#include "studio/loudness.h"
#include "studio/opus_writer.h"
#include "studio/sound_font.h"
#include "studio/synthesiser.h"

namespace studio {

using platform::Recording;
using platform::StereoSample;
using Samples = std::vector<StereoSample>;

namespace {

// Raise it when the same recipe comes to sound different, and tools/render_sounds plays all of them anew.
constexpr int Edition = 1;

constexpr float EchoSeconds = 2.5f;    // in the largest room
constexpr float LongestRing = 1.5f;    // seconds after the last note
constexpr float LongestOverlap = 6;    // seconds of a loop's beginning that are played twice
constexpr float ReferenceLevel = -20;  // LUFS of a note

// Rounds to the nearest multiple of 64 samples. At 48000 samples a second, 0.003 seconds are 144
// samples or 2.25 blocks, which gives 128.
std::size_t SamplesIn(float seconds) {
  // Whole blocks of every synthesiser, so that each round of a loop is the same.
  constexpr float Block = 64;
  return static_cast<std::size_t>(std::lround(seconds * Recording::SampleRate / Block) * Block);
}

// Turns decibels into a factor for amplitudes: -20 gives 0.1, 0 gives 1 and 6 gives about 2.
float Gain(float decibels) { return std::pow(10.0f, decibels / 20); }

// Relies on the order of the enumeration, where Wood to Coin come first. An instrument on the
// wrong side of Coin would reach a player that throws for it.
bool IsSampled(Instrument instrument) { return instrument > Instrument::Coin; }

// Where the player sits, from -1 on the left to 1 on the right.
float SeatOf(Instrument instrument) {
  switch (instrument) {
    case Instrument::Harp:
      return -0.35f;
    case Instrument::Guitar:
      return 0.35f;
    case Instrument::Pizzicato:
      return -0.25f;
    case Instrument::Flute:
      return 0.2f;
    case Instrument::Clarinet:
      return -0.2f;
    case Instrument::Shaker:
      return 0.45f;
    case Instrument::Tambourine:
      return -0.45f;
    default:
      return 0;
  }
}

Samples Synthesise(Instrument instrument, const std::vector<Score::Note>& notes, std::size_t count) {
  std::vector<float> mono(count);
  for (const Score::Note& note : notes) {
    // A note that starts after the end gets an empty span, since subspan must not begin beyond the
    // buffer.
    const std::size_t start = std::min(SamplesIn(note.Start), count);
    AddNote(std::span(mono).subspan(start), Recording::SampleRate, instrument, note.Frequency, note.IsSoft ? 0.5f : 1);
  }
  Samples samples(count);
  // Both sides get the same signal here; the seat is applied later, in Add.
  std::ranges::transform(mono, samples.begin(), [](float sample) { return StereoSample{sample, sample}; });
  return samples;
}

Samples Play(Instrument instrument, const std::vector<Score::Note>& notes, std::size_t count, SoundFont& soundFont) {
  return IsSampled(instrument) ? soundFont.Play(instrument, notes, count) : Synthesise(instrument, notes, count);
}

// What makes a single note of it as loud as one of any other instrument.
float LevelOf(Instrument instrument, float frequency, SoundFont& soundFont) {
  // One hard note of half a second, in a buffer of one. The loudest moment is taken so that the
  // silence after a short note doesn't count. A note measured at -26 LUFS needs 6 decibels more, a
  // factor of about 2.
  const Samples note = Play(instrument, {{frequency, 0, 0.5f, false}}, SamplesIn(1), soundFont);
  return Gain(ReferenceLevel - Measure(note).Loudest);
}

// The mean is taken of the logarithms, so it is the middle by pitch: 220 and 880 give 440, not
// 550. The list must not be empty, which PartOf ensures.
float MiddleOf(const std::vector<Score::Note>& notes) {
  float sum = 0;
  for (const Score::Note& note : notes) sum += std::log2(note.Frequency);
  return std::exp2(sum / static_cast<float>(notes.size()));
}

void Add(const Score::Part& part, const Samples& played, float level, Samples& samples) {
  const float seat = SeatOf(part.Play);
  // The near side stays at full level and only the far side is turned down. A seat of -0.35 gives
  // 1 on the left and 0.65 on the right.
  const float left = level * part.Gain * std::min(1.0f, 1 - seat);
  const float right = level * part.Gain * std::min(1.0f, 1 + seat);
  for (std::size_t i = 0; i < samples.size(); ++i) {
    samples[i].Left += left * played[i].Left;
    samples[i].Right += right * played[i].Right;
  }
}

// Four echoes that grow duller as they fade, smeared by two more that colour nothing.
void AddRoom(Samples& samples, float StereoSample::* side, float room, float width) {
  // The echo is gathered apart from the samples, so that all four lines hear the dry sound and not
  // each other.
  std::vector<float> echo(samples.size());
  for (const float delay : {0.0297f, 0.0371f, 0.0411f, 0.0437f}) {
    std::vector<float> line(static_cast<std::size_t>(delay * width * Recording::SampleRate));
    // Chosen so that an echo falls to about a thousandth after EchoSeconds * room. A room of 0.5
    // makes that 1.25 seconds, and the line of 0.0297 seconds then keeps about 0.85 on each pass.
    // The room must be above 0.
    const float feedback = std::pow(0.001f, delay / (EchoSeconds * room));
    float dulled = 0;
    for (std::size_t i = 0, at = 0; i < samples.size(); ++i, at = at + 1 == line.size() ? 0 : at + 1) {
      echo[i] += line[at];
      // A low-pass filter inside the loop: each pass through the line loses more of the high
      // tones.
      dulled += (line[at] - dulled) * 0.45f;
      line[at] = samples[i].*side + dulled * feedback;
    }
  }
  for (const float delay : {0.0113f, 0.005f}) {
    std::vector<float> line(static_cast<std::size_t>(delay * width * Recording::SampleRate));
    for (std::size_t i = 0, at = 0; i < echo.size(); ++i, at = at + 1 == line.size() ? 0 : at + 1) {
      const float delayed = line[at];
      // An all-pass filter: what is fed in and what is taken out use the same 0.6, which leaves
      // the level of every frequency alone and only spreads it in time. The two factors must stay
      // equal.
      line[at] = echo[i] + delayed * 0.6f;
      echo[i] = delayed - line[at] * 0.6f;
    }
  }
  for (std::size_t i = 0; i < samples.size(); ++i) samples[i].*side += echo[i] * 0.1f;
}

// Fades the last 0.75 seconds by a squared ramp, counted backwards: the last sample becomes 0, one
// halfway keeps a quarter. The buffer must be at least that long, which Perform ensures by adding
// LongestRing.
void FadeOut(Samples& samples) {
  const std::size_t fade = SamplesIn(LongestRing / 2);
  for (std::size_t i = 0; i < fade; ++i) {
    const float left = static_cast<float>(i) / static_cast<float>(fade);
    StereoSample& sample = samples.rbegin()[i];
    sample = {sample.Left * left * left, sample.Right * left * left};
  }
  constexpr float Inaudible = 0.0005f;
  const auto isHeard = [](const StereoSample& sample) {
    return std::max(std::abs(sample.Left), std::abs(sample.Right)) > Inaudible;
  };
  // The reverse search finds the last sample that is heard, and base() points just behind it, so
  // only the tail after it goes. The threshold applies before Master changes the level.
  samples.erase(std::find_if(samples.rbegin(), samples.rend(), isHeard).base(), samples.end());
}

void Master(Samples& samples, float loudness, bool isLoop) {
  const Loudness measured = Measure(samples);
  // With a wish of -24 and a measured -30 LUFS, the gain is 6 decibels, about double. A loop is
  // judged as a whole, a single sound by its loudest moment.
  const float gain = Gain(loudness - (isLoop ? measured.Whole : measured.Loudest));
  for (StereoSample& sample : samples) sample = {sample.Left * gain, sample.Right * gain};
  platform::Limiter limiter;
  const std::size_t count = samples.size();
  // The limiter hands samples back Delay later. The zeros appended here push the last real ones
  // out, and dropping as many from the front puts everything back in its place, so LoopStart stays
  // right.
  samples.resize(count + platform::Limiter::Delay);
  for (StereoSample& sample : samples) sample = limiter.Next(sample);
  samples.erase(samples.begin(), samples.end() - static_cast<std::ptrdiff_t>(count));
}

}  // namespace

Performance Perform(const Score& score, SoundFont& soundFont) {
  // Zero for a sound that doesn't repeat, which the rest of the method uses as its test for a
  // loop.
  const std::size_t round = SamplesIn(score.LoopSeconds);
  const std::size_t overlap = SamplesIn(std::clamp(score.LoopSeconds, 1.0f, LongestOverlap));
  float end = 0;
  for (const Score::Part& part : score.Parts) {
    for (const Score::Note& note : part.Notes) end = std::max(end, note.Start + note.Held);
  }
  Performance performance;
  // A loop of 10 seconds gets 6 of overlap: 16 are played, and the repeat runs from second 6 to
  // 16, exactly one round.
  performance.LoopStart = round > 0 ? overlap : 0;
  Samples& samples = performance.Samples;
  samples.resize(round > 0 ? round + overlap : SamplesIn(end + LongestRing));

  for (const Score::Part& part : score.Parts) {
    std::vector<Score::Note> notes = part.Notes;
    // Repeats the notes for as many rounds as the buffer touches. With a loop of 0.5 seconds the
    // overlap is 1, so rounds start at 0.5 and 1 too. The shift comes from the rounded sample
    // count, not from LoopSeconds, or the rounds would drift from the loop's length.
    for (std::size_t start = round; round > 0 && start < samples.size(); start += round) {
      for (Score::Note note : part.Notes) {
        note.Start += static_cast<float>(start) / Recording::SampleRate;
        notes.push_back(note);
      }
    }
    Add(part, Play(part.Play, notes, samples.size(), soundFont), LevelOf(part.Play, MiddleOf(part.Notes), soundFont),
        samples);
  }
  // The two sides get delays of different lengths, so their echoes differ even where the sound is
  // the same on both.
  if (score.Room > 0) {
    AddRoom(samples, &StereoSample::Left, score.Room, 1);
    AddRoom(samples, &StereoSample::Right, score.Room, 1.07f);
  }
  if (round == 0) FadeOut(samples);
  Master(samples, score.Loudness, round > 0);
  return performance;
}

void Save(const Performance& performance, std::string_view recipe, const std::string& file) {
  OpusWriter writer(file, {{"RECIPE", DigestOf(recipe)}, {"LOOPSTART", std::to_string(performance.LoopStart)}});
  writer.Add(performance.Samples);
  writer.Finish();
}

std::string DigestOf(std::string_view recipe) {
  // An FNV-1a hash with Edition added to its start, so that raising Edition changes the digest of
  // every recipe.
  std::uint64_t digest = 0xcbf29ce484222325 + Edition;
  // Without the cast, characters beyond ASCII would give other digests where char is signed.
  for (const char character : recipe) digest = (digest ^ static_cast<unsigned char>(character)) * 0x100000001b3;
  return fmt::format("{:016x}", digest);
}

}  // namespace studio
