// The instruments for which a sampled one is no better: what knocks, drips, rustles and clinks.
#pragma once

#include <span>

#include "studio/recipe.h"

namespace studio {

// Adds the note to what the samples hold, from the first on and as far as they go.
void AddNote(std::span<float> samples, float sampleRate, Instrument instrument, float frequency, float gain);

}  // namespace studio
