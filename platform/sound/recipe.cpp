/*
 * Turns a written recipe into samples in two stages. The Score constructor checks the settings,
 * and AddLine turns the words of each line into notes with times in seconds, so that the length is
 * known before any sound is made. Synthesise then lays the notes over each other in one buffer,
 * adds the echo, folds what rings past a loop's end onto its start and scales the result to the
 * peak.
 */
#include "platform/sound/recipe.h"

#include <fmt/core.h>

#include <algorithm>
#include <cmath>
#include <sstream>

#include "platform/core/description.h"
#include "platform/core/exception.h"
#include "platform/sound/instruments.h"

namespace platform {
namespace {

constexpr float LongestSound = 300;  // seconds
// With a room of 1, an echo needs this long to fall to a thousandth of its level; smaller rooms
// shorten it in proportion.
constexpr float EchoSeconds = 2.5f;  // in the largest room

std::size_t SamplesIn(float seconds) { return static_cast<std::size_t>(std::lround(seconds * Score::SampleRate)); }

// "A4", "F#5", "Bb3".
float FrequencyOf(std::string_view note) {
  // The place in the string is the number of semitones above C, with spaces for the sharps. Bb3
  // gives 11 + 36 - 1 = 46, eleven below A4 at 57, and so about 233 Hz.
  std::size_t semitone = note.empty() ? std::string_view::npos : std::string_view("C D EF G A B").find(note[0]);
  const bool hasSign = note.size() == 3 && (note[1] == '#' || note[1] == 'b');
  if (semitone == std::string_view::npos || note.size() != (hasSign ? 3 : 2) || note.back() < '1' ||
      note.back() > '8') {
    throw Exception(fmt::format("'{}' is no note", note));
  }
  semitone += 12 * (note.back() - '0');
  if (hasSign) semitone += note[1] == '#' ? 1 : -1;
  return 440 * std::exp2((static_cast<float>(semitone) - 57) / 12);
}

// Four echoes that grow duller as they fade, smeared by two more that colour nothing.
void AddRoom(std::vector<float>& samples, float room) {
  std::vector<float> echo(samples.size());
  for (const float delay : {0.0297f, 0.0371f, 0.0411f, 0.0437f}) {
    std::vector<float> line(SamplesIn(delay));
    // A pass through the line takes `delay` seconds, so this factor lets lines of different length
    // fade at the same rate. In a room of 1 the first gets about 0.92.
    const float feedback = std::pow(0.001f, delay / (EchoSeconds * room));
    float dulled = 0;
    for (std::size_t i = 0, at = 0; i < samples.size(); ++i, at = at + 1 == line.size() ? 0 : at + 1) {
      echo[i] += line[at];
      dulled += (line[at] - dulled) * 0.55f;
      // The offset keeps a dying echo away from denormal numbers, which are slow.
      line[at] = samples[i] + dulled * feedback + 1e-18f;
    }
  }
  for (const float delay : {0.0113f, 0.005f}) {
    std::vector<float> line(SamplesIn(delay));
    for (std::size_t i = 0, at = 0; i < echo.size(); ++i, at = at + 1 == line.size() ? 0 : at + 1) {
      const float delayed = line[at];
      line[at] = echo[i] + delayed * 0.6f;
      echo[i] = delayed - line[at] * 0.6f;
    }
  }
  for (std::size_t i = 0; i < samples.size(); ++i) samples[i] += echo[i] * 0.1f;
}

}  // namespace

void SoundRecipe::Line::Describe(Description<Line>& type) {
  type.Member<&Line::Play>("play")
      .Member<&Line::Notes>("notes")
      .Member<&Line::Step>("step")
      .Member<&Line::From>("from")
      .Member<&Line::Gain>("gain");
}

void SoundRecipe::Describe(Description<SoundRecipe>& type) {
  type.Member<&SoundRecipe::Tempo>("tempo")
      .Member<&SoundRecipe::Loop>("loop")
      .Member<&SoundRecipe::Room>("room")
      .Member<&SoundRecipe::Peak>("peak")
      .Member<&SoundRecipe::Lines>("lines");
}

Score::Score(const SoundRecipe& recipe) : _room(recipe.Room), _peak(recipe.Peak) {
  const float secondsPerBeat = 60 / recipe.Tempo;
  const float loopSeconds = recipe.Loop * secondsPerBeat;
  // The condition is negated as a whole, so that NaN is refused too. A loop of 0 means that the
  // sound plays once.
  if (!(recipe.Tempo > 0 && (loopSeconds == 0 || loopSeconds >= 0.01f) && loopSeconds <= LongestSound)) {
    throw Exception("The tempo or the loop is out of range");
  }
  if (!(_room >= 0 && _room <= 1 && _peak > 0 && _peak <= 1)) throw Exception("Room and peak run from 0 to 1");
  for (std::size_t i = 0; i < recipe.Lines.size(); ++i) {
    try {
      AddLine(recipe.Lines[i], secondsPerBeat, loopSeconds);
    } catch (const Exception& error) {
      throw Exception(fmt::format("Line {} of the notes: {}", i + 1, error.Message()));
    }
  }
  float end = 0;
  for (const Note& note : _notes) end = std::max(end, note.Start + RingingTime(note.Play, note.Held));
  if (_notes.empty() || end > LongestSound) throw Exception("The sound has no notes, or is too long");
  // This count is never below that of the loop, so Synthesise can cut its buffer down to the loop.
  _ringingSampleCount = SamplesIn(std::max(end + EchoSeconds * _room / 2, loopSeconds));
  _sampleCount = loopSeconds > 0 ? SamplesIn(loopSeconds) : _ringingSampleCount;
}

void Score::AddLine(const SoundRecipe::Line& line, float secondsPerBeat, float loopSeconds) {
  const float step = line.Step * secondsPerBeat;
  const float from = line.From * secondsPerBeat;
  if (!(step >= 0.001f && from >= 0 && line.Gain > 0)) throw Exception("step, from or gain is out of range");

  std::vector<Note> phrase;
  std::size_t sounding = 0;  // the first of the notes that a dash holds
  float length = 0;
  std::istringstream words(line.Notes);
  for (std::string word; words >> word;) {
    if (word == "|") continue;
    // A rest moves this behind the last note, so a dash after it prolongs only the silence. With
    // steps of half a second, "A4+C5 - . D4" holds both notes of the chord for 1 second and starts
    // D4 at 1.5.
    if (word != "-") sounding = phrase.size();
    if (word != "-" && word != ".") {
      const bool isSoft = word.ends_with('\'');
      std::istringstream chord(word.substr(0, word.size() - isSoft));
      for (std::string name; std::getline(chord, name, '+');) {
        phrase.push_back({line.Play, FrequencyOf(name), length, 0, isSoft ? line.Gain / 2 : line.Gain});
      }
    }
    for (std::size_t i = sounding; i < phrase.size(); ++i) phrase[i].Held += step;
    length += step;
  }
  if (phrase.empty()) throw Exception("it has none");

  const float repeats = loopSeconds > 0 ? loopSeconds / length : 1;
  // The tolerance absorbs rounding in the summed steps. A phrase of 4 beats fills a loop of 16
  // four times, but one of 6 would need 2.67 repeats and is refused.
  if (repeats < 0.5f || std::abs(repeats - std::round(repeats)) > 0.001f * repeats) {
    throw Exception(fmt::format("its {:g} beats don't fill the loop evenly", length / secondsPerBeat));
  }
  for (int repeat = 0; repeat < std::lround(repeats); ++repeat) {
    for (Note note : phrase) {
      note.Start += from + static_cast<float>(repeat) * length;
      _notes.push_back(note);
    }
  }
}

std::vector<float> Score::Synthesise() const {
  std::vector<float> samples(_ringingSampleCount);
  for (const Note& note : _notes) {
    const std::size_t start = std::min(SamplesIn(note.Start), samples.size());
    AddNote(std::span(samples).subspan(start), SampleRate, note.Play, note.Frequency, note.Held, note.Gain);
  }
  if (_room > 0) AddRoom(samples, _room);

  const std::size_t fade = std::min(samples.size(), SamplesIn(0.01f));
  // The buffer may end before the echo does, so its last 10 ms run down to 0.
  for (std::size_t i = 0; i < fade && _room > 0; ++i) samples.rbegin()[i] *= static_cast<float>(i) / fade;
  // What lies behind the loop's end is added where the next round would hear it. Without a loop
  // both counts are equal and nothing moves.
  for (std::size_t i = _sampleCount; i < samples.size(); ++i) samples[i % _sampleCount] += samples[i];
  samples.resize(_sampleCount);

  // Measured after the folding, which can make the start louder. The floor avoids a division by
  // zero for silence. Because of this scaling, the gains of the lines only set their balance.
  float loudest = 1e-6f;
  for (const float sample : samples) loudest = std::max(loudest, std::abs(sample));
  for (float& sample : samples) sample *= _peak / loudest;
  return samples;
}

}  // namespace platform
