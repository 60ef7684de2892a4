/*
 * Plays notes on sampled instruments through FluidSynth. The constructor fills the settings,
 * creates the synthesiser from them and loads the sound font, in that order. Play looks up the
 * instrument's patch, sorts the starts and ends of all notes by block, and then alternates between
 * sending what is due and rendering one block. All calls share one synthesiser, so they must not
 * overlap, and each begins by resetting it.
 */
#include "studio/sound_font.h"

#include <fluidsynth.h>

#include <algorithm>
#include <cmath>
#include <map>

#include "platform/core/exception.h"

namespace studio {

using platform::Recording;
using platform::StereoSample;

namespace {

constexpr char File[] = "/usr/share/sounds/sf2/FluidR3_GM.sf2";
// General MIDI keeps its tenth channel for drums, which is 9 when counted from 0. There the key
// selects the drum instead of a pitch.
constexpr int DrumChannel = 9;
constexpr int Hard = 100;
constexpr int Soft = 70;

struct Patch {
  // A General MIDI program, counted from 0.
  int Program = 0;
  bool RingsOn = false;  // whenever the note ends
  int Drum = 0;          // the key of one that has no pitch
};

Patch PatchOf(Instrument instrument) {
  switch (instrument) {
    case Instrument::Bell:
      return {.Program = 11, .RingsOn = true};
    case Instrument::Chime:
      return {.Program = 9, .RingsOn = true};
    case Instrument::Marimba:
      return {.Program = 12, .RingsOn = true};
    case Instrument::Harp:
      return {.Program = 46, .RingsOn = true};
    case Instrument::Guitar:
      return {.Program = 24, .RingsOn = true};
    case Instrument::Pizzicato:
      return {.Program = 45, .RingsOn = true};
    case Instrument::Bass:
      return {.Program = 32};
    case Instrument::Flute:
      return {.Program = 73};
    case Instrument::Clarinet:
      return {.Program = 71};
    case Instrument::Horn:
      return {.Program = 60};
    case Instrument::Pad:
      return {.Program = 49};
    case Instrument::Timpani:
      return {.Program = 47, .RingsOn = true};
    case Instrument::Shaker:
      // Drums leave Program at 0, and Play finds them by a Drum other than 0.
      return {.RingsOn = true, .Drum = 82};
    case Instrument::Tambourine:
      return {.RingsOn = true, .Drum = 54};
    case Instrument::Triangle:
      return {.RingsOn = true, .Drum = 81};
    case Instrument::Cymbal:
      return {.RingsOn = true, .Drum = 49};
    default:
      throw platform::Exception("This instrument isn't a sampled one");
  }
}

}  // namespace

// The synthesiser uses the settings for as long as it lives. The class declares _settings first,
// so _synth is destroyed before them.
SoundFont::SoundFont() : _settings(new_fluid_settings(), delete_fluid_settings), _synth(nullptr, delete_fluid_synth) {
  // Without a function, FluidSynth drops its warnings.
  fluid_set_log_function(FLUID_WARN, nullptr, nullptr);
  fluid_settings_setnum(_settings.get(), "synth.sample-rate", Recording::SampleRate);
  // The echo is added to all instruments alike, and a chorus would not repeat with the notes.
  fluid_settings_setint(_settings.get(), "synth.reverb.active", 0);
  fluid_settings_setint(_settings.get(), "synth.chorus.active", 0);
  // Samples are loaded when a program is selected, not the whole font at once.
  fluid_settings_setint(_settings.get(), "synth.dynamic-sample-loading", 1);
  _synth.reset(new_fluid_synth(_settings.get()));
  // The last argument makes the channels look up their programs anew, now in this font.
  if (fluid_synth_sfload(_synth.get(), File, 1) == FLUID_FAILED) {
    throw platform::Exception(std::string(File) + " is missing; tools/render_sounds installs it");
  }
}

std::vector<StereoSample> SoundFont::Play(Instrument instrument, const std::vector<Score::Note>& notes,
                                          std::size_t sampleCount) {
  const Patch patch = PatchOf(instrument);
  const int channel = patch.Drum ? DrumChannel : 0;
  // Ends whatever still rings from the call before, which would otherwise sound into this one.
  fluid_synth_system_reset(_synth.get());
  fluid_synth_program_change(_synth.get(), channel, patch.Program);

  // The synthesiser thinks in blocks, so whatever happens does so at the start of one.
  const std::size_t blockSize = fluid_synth_get_internal_bufsize(_synth.get());
  const auto blockAt = [&](float seconds) {
    return static_cast<std::size_t>(std::lround(seconds * Recording::SampleRate / static_cast<float>(blockSize)));
  };
  struct Change {
    int Key;
    int Force;  // 0 lets it go
  };
  // Sorted by block; changes in the same block keep the order in which they were added.
  std::multimap<std::size_t, Change> changes;
  for (const Score::Note& note : notes) {
    // Key 69 is A4 at 440 Hz, and an octave has 12 keys, so 880 Hz becomes 81.
    const int key = patch.Drum ? patch.Drum : static_cast<int>(std::lround(69 + 12 * std::log2(note.Frequency / 440)));
    changes.emplace(blockAt(note.Start), Change{key, note.IsSoft ? Soft : Hard});
    // Just before its end, or it would cut the same note off that follows.
    if (!patch.RingsOn) changes.emplace(blockAt(note.Start + note.Held) - 1, Change{key, 0});
  }

  // Rendering writes whole blocks, so there must be room for the last one. With blocks of 64, 100
  // samples need 128. The surplus is cut off at the end.
  std::vector<StereoSample> samples((sampleCount / blockSize + 1) * blockSize);
  auto next = changes.begin();
  for (std::size_t block = 0; block * blockSize < sampleCount; ++block) {
    // Sends all changes due by this block before it is rendered. Those after the last block are
    // never sent.
    for (; next != changes.end() && next->first <= block; ++next) {
      const auto [key, force] = next->second;
      force > 0 ? fluid_synth_noteon(_synth.get(), channel, key, force)
                : fluid_synth_noteoff(_synth.get(), channel, key);
    }
    float* const at = &samples[block * blockSize].Left;
    // Both channels go to the same memory, from offsets 0 and 1 in strides of 2, which fills Left
    // and Right in turn.
    fluid_synth_write_float(_synth.get(), static_cast<int>(blockSize), at, 0, 2, at, 1, 2);
  }
  samples.resize(sampleCount);
  return samples;
}

}  // namespace studio
