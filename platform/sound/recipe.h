// A sound written down as a few lines of notes, and the synthesiser that plays them. assets/sounds/README.md tells how
// to write one.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "platform/core/described.h"
#include "platform/core/enumeration.h"

namespace platform {

enum class Instrument : std::int32_t { Wood, Drop, Thump, Paper, Bell, Chime, Marimba, Harp, Bass, Flute, Pad };
constexpr auto ValuesOf(Instrument) {
  using enum Instrument;
  return Enumeration<Wood, Drop, Thump, Paper, Bell, Chime, Marimba, Harp, Bass, Flute, Pad>;
}

struct SoundRecipe {
  struct Line {
    Instrument Play = Instrument::Wood;
    std::string Notes;
    float Step = 1;  // beats for each word of Notes
    float From = 0;  // the beat of the first
    float Gain = 1;

    static void Describe(Description<Line>& type);
  };

  float Tempo = 60;   // beats a minute
  float Loop = 0;     // beats; lines repeat to fill them, and what rings on at the end is heard at the start
  float Room = 0;     // how much echo, 0 to 1
  float Peak = 0.5f;  // the loudest sample
  std::vector<Line> Lines;

  static void Describe(Description<SoundRecipe>& type);
};

// A recipe that has been checked and turned into notes: cheap to make, and its length is known without playing it.
class Score {
 public:
  static constexpr int SampleRate = 32000;

  // Throws Exception, naming the line and the word, for what cannot be played.
  explicit Score(const SoundRecipe& recipe);

  std::size_t SampleCount() const { return _sampleCount; }
  // One channel, the same every time. Takes a few milliseconds for each second; any thread.
  std::vector<float> Synthesise() const;

 private:
  struct Note {
    Instrument Play;
    float Frequency;
    float Start;  // seconds
    float Held;
    float Gain;
  };

  void AddLine(const SoundRecipe::Line& line, float secondsPerBeat, float loopSeconds);

  std::vector<Note> _notes;
  float _room;
  float _peak;
  std::size_t _ringingSampleCount = 0;  // until all is silent
  std::size_t _sampleCount = 0;
};

}  // namespace platform
