// Plays a score: what the game's files of sounds hold.
#pragma once

#include <cstddef>
#include <string>
#include <string_view>
#include <vector>

#include "platform/sound/recording.h"
#include "studio/recipe.h"

namespace studio {

class SoundFont;

struct Performance {
  std::vector<platform::StereoSample> Samples;
  // A loop is played once from silence and then until its beginning sounds with the echo of its end. From there on it
  // repeats.
  std::size_t LoopStart = 0;
};

Performance Perform(const Score& score, SoundFont& soundFont);

// Writes an Opus file that remembers the recipe by its digest.
void Save(const Performance& performance, std::string_view recipe, const std::string& file);

// Changes with the recipe, and with what this studio makes of any.
std::string DigestOf(std::string_view recipe);

}  // namespace studio
