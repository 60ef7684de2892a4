/*
 * Checks a recipe and turns its text into notes with times in seconds. The constructor of Score
 * checks the values that hold for the whole sound, then hands each line to PartOf. There WordsOf
 * unfolds the brackets, FrequencyOf reads the names, and the phrase is repeated until it fills the
 * loop. What is wrong in a line is thrown from below and gets the line's number on its way out.
 */
#include "studio/recipe.h"

#include <fmt/core.h>

#include <cmath>
#include <cstdlib>
#include <sstream>

#include "platform/core/description.h"
#include "platform/core/exception.h"

namespace studio {

using platform::Exception;

namespace {

constexpr float LongestSound = 300;  // seconds

// "A4", "F#5", "Bb3".
float FrequencyOf(std::string_view note) {
  // The place of the letter in the string is its distance from C in semitones; the blanks stand
  // for the black keys.
  std::size_t semitone = note.empty() ? std::string_view::npos : std::string_view("C D EF G A B").find(note[0]);
  const bool hasSign = note.size() == 3 && (note[1] == '#' || note[1] == 'b');
  if (semitone == std::string_view::npos || note.size() != (hasSign ? 3 : 2) || note.back() < '1' ||
      note.back() > '8') {
    throw Exception(fmt::format("'{}' is no note", note));
  }
  // A4 is 9 + 12 * 4 = 57, which gives 440. Bb3 is 11 + 36 - 1 = 46, eleven semitones lower, about
  // 233. Octaves start at 1, so a flat can't take the unsigned number below zero.
  semitone += 12 * (note.back() - '0');
  if (hasSign) semitone += note[1] == '#' ? 1 : -1;
  return 440 * std::exp2((static_cast<float>(semitone) - 57) / 12);
}

// "( A4 . )*3" is "A4 . A4 . A4 .", and bar lines say nothing.
std::vector<std::string> WordsOf(const std::string& notes) {
  constexpr std::size_t MostWords = 10'000;
  std::vector<std::string> words;
  // Where each open bracket's phrase begins in words. The last one opened is closed first, so
  // brackets can be nested.
  std::vector<std::size_t> opened;
  std::istringstream text(notes);
  for (std::string word; text >> word;) {
    if (word == "|") continue;
    if (word == "(") {
      opened.push_back(words.size());
    } else if (word.starts_with(")*") && !opened.empty()) {
      // A copy, because inserting into words may move the elements the iterators point to.
      const std::vector<std::string> phrase(words.begin() + static_cast<std::ptrdiff_t>(opened.back()), words.end());
      opened.pop_back();
      // The phrase already stands there once, so "*3" adds it twice, and "*1" or a missing number
      // adds nothing. The limit is checked before each copy, which keeps nested repeats from
      // growing without end.
      for (int i = std::atoi(word.c_str() + 2); i > 1 && words.size() < MostWords; --i) {
        words.insert(words.end(), phrase.begin(), phrase.end());
      }
    } else {
      words.push_back(word);
    }
  }
  if (!opened.empty()) throw Exception("'(' is never closed");
  return words;
}

Score::Part PartOf(const SoundRecipe::Line& line, float secondsPerBeat, float loopSeconds) {
  const float step = line.Step * secondsPerBeat;
  const float from = line.From * secondsPerBeat;
  // Put as a negation so that a NaN is refused too.
  if (!(step >= 0.001f && from >= 0 && line.Gain > 0)) throw Exception("step, from or gain is out of range");

  std::vector<Score::Note> phrase;
  std::size_t sounding = 0;  // the first of the notes that a dash holds
  float length = 0;
  for (const std::string& word : WordsOf(line.Notes)) {
    // A name or a rest ends what sounded before. After a rest the range is empty, so a dash then
    // only lets time pass.
    if (word != "-") sounding = phrase.size();
    if (word != "-" && word != ".") {
      // The mark at the end of a chord softens all its notes: "C4+E4'" gives two soft ones.
      const bool isSoft = word.ends_with('\'');
      std::istringstream chord(word.substr(0, word.size() - isSoft));
      for (std::string name; std::getline(chord, name, '+');) phrase.push_back({FrequencyOf(name), length, 0, isSoft});
    }
    // With steps of 0.5 seconds, "A4 - . C5" holds A4 from 0 for 1 second, and C5 starts at 1.5.
    for (std::size_t i = sounding; i < phrase.size(); ++i) phrase[i].Held += step;
    length += step;
  }
  if (phrase.empty()) throw Exception("it has none");

  // A loop of 8 seconds takes a phrase of 2 four times, but one of 3 would fit 2.67 times and
  // throws. The tolerance is relative, since sums of floats are rarely exact. The length is above
  // 0 here, as there is at least one note and a step has a minimum.
  const float repeats = loopSeconds > 0 ? loopSeconds / length : 1;
  if (repeats < 0.5f || std::abs(repeats - std::round(repeats)) > 0.001f * repeats) {
    throw Exception(fmt::format("its {:g} beats don't fill the loop evenly", length / secondsPerBeat));
  }
  Score::Part part{line.Play, line.Gain, {}};
  for (int repeat = 0; repeat < std::lround(repeats); ++repeat) {
    for (Score::Note note : phrase) {
      note.Start += from + static_cast<float>(repeat) * length;
      part.Notes.push_back(note);
    }
  }
  return part;
}

}  // namespace

void SoundRecipe::Line::Describe(platform::Description<Line>& type) {
  type.Member<&Line::Play>("play")
      .Member<&Line::Notes>("notes")
      .Member<&Line::Step>("step")
      .Member<&Line::From>("from")
      .Member<&Line::Gain>("gain");
}

void SoundRecipe::Describe(platform::Description<SoundRecipe>& type) {
  type.Member<&SoundRecipe::Tempo>("tempo")
      .Member<&SoundRecipe::Loop>("loop")
      .Member<&SoundRecipe::Room>("room")
      .Member<&SoundRecipe::Loudness>("loudness")
      .Member<&SoundRecipe::Lines>("lines")
      .Member<&SoundRecipe::Variants>("variants");
}

Score::Score(const SoundRecipe& recipe) : Room(recipe.Room), Loudness(recipe.Loudness) {
  // A tempo of 0 gives infinity here, not a crash, and the check below throws for it.
  const float secondsPerBeat = 60 / recipe.Tempo;
  LoopSeconds = recipe.Loop * secondsPerBeat;
  if (!(recipe.Tempo > 0 && (LoopSeconds == 0 || LoopSeconds >= 0.01f) && LoopSeconds <= LongestSound)) {
    throw Exception("The tempo or the loop is out of range");
  }
  if (!(Room >= 0 && Room <= 1)) throw Exception("A room runs from 0 to 1");
  if (!(Loudness >= -50 && Loudness <= -8)) throw Exception("A loudness runs from -50 to -8");
  if (recipe.Lines.empty()) throw Exception("The sound has no notes");
  for (std::size_t i = 0; i < recipe.Lines.size(); ++i) {
    try {
      Parts.push_back(PartOf(recipe.Lines[i], secondsPerBeat, LoopSeconds));
    } catch (const Exception& error) {
      throw Exception(fmt::format("Line {} of the notes: {}", i + 1, error.Message()));
    }
  }
}

}  // namespace studio
