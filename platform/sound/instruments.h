// What one note of each instrument sounds like.
#pragma once

#include <span>

#include "platform/sound/recipe.h"

namespace platform {

// Seconds from the start of a note until it is silent.
float RingingTime(Instrument instrument, float held);

// Adds the note to what the samples hold, from the first on and as far as they go.
void AddNote(std::span<float> samples, float sampleRate, Instrument instrument, float frequency, float held,
             float gain);

}  // namespace platform
