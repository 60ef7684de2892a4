// Calculates how far the player's next run should get. The target moves on with every lost run, so that the world is
// cleared after about as much playing time as content has planned for it.
#pragma once

#include <span>

#include "engine/model/player/dynamic_difficulty.h"
#include "platform/core/date_time.h"

namespace engine {

class DynamicDifficultyConfig;
class IRandomProvider;

// The result is a share of the world's stages, which may be a little above 1. It takes one random draw, unless the
// history is empty or the planned time is nearly used up.
float CalculateMetaDifficulty(const DynamicDifficultyConfig& config, platform::TimeSpan worldTargetTime,
                              std::span<const MetaDynamicDifficultyData::GameDdaData> lostRuns,
                              IRandomProvider& random);

}  // namespace engine
