// A sound written down as a few lines of notes. assets/sounds/README.md tells how to write one.
#pragma once

#include <cstddef>
#include <cstdint>
#include <string>
#include <vector>

#include "platform/core/described.h"
#include "platform/core/enumeration.h"

namespace studio {

enum class Instrument : std::int32_t {
  Wood,
  Drop,
  Thump,
  Paper,
  Coin,
  Bell,
  Chime,
  Marimba,
  Harp,
  Guitar,
  Pizzicato,
  Bass,
  Flute,
  Clarinet,
  Horn,
  Pad,
  Timpani,
  Shaker,
  Tambourine,
  Triangle,
  Cymbal
};
constexpr auto ValuesOf(Instrument) {
  using enum Instrument;
  return platform::Enumeration<Wood, Drop, Thump, Paper, Coin, Bell, Chime, Marimba, Harp, Guitar, Pizzicato, Bass,
                               Flute, Clarinet, Horn, Pad, Timpani, Shaker, Tambourine, Triangle, Cymbal>;
}

struct SoundRecipe {
  struct Line {
    Instrument Play = Instrument::Wood;
    std::string Notes;
    float Step = 1;  // beats for each word of Notes
    float From = 0;  // the beat of the first
    float Gain = 1;

    static void Describe(platform::Description<Line>& type);
  };

  float Tempo = 60;      // beats a minute
  float Loop = 0;        // beats; lines repeat to fill them, and what rings on at the end is heard at the start
  float Room = 0;        // how much echo, 0 to 1
  float Loudness = -24;  // LUFS: of the whole for a loop, of the loudest moment for others
  std::vector<Line> Lines;
  std::vector<std::string> Variants = {};  // whose turn it is when, only the game knows

  static void Describe(platform::Description<SoundRecipe>& type);
};

// A recipe that has been checked and turned into notes.
struct Score {
  struct Note {
    float Frequency;
    float Start;  // seconds
    float Held;
    bool IsSoft;
  };
  struct Part {
    Instrument Play;
    float Gain;
    std::vector<Note> Notes;
  };

  // Throws Exception, naming the line and the word, for what cannot be played.
  explicit Score(const SoundRecipe& recipe);

  std::vector<Part> Parts;
  float LoopSeconds = 0;  // none for what doesn't repeat
  float Room = 0;
  float Loudness = 0;
};

}  // namespace studio
