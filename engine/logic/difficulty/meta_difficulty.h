// How far the player's next run should get. Every lost run moves the mark on, so that the world is cleared after about
// as much play as content has planned for it.
#pragma once

#include <span>

#include "engine/model/player/dynamic_difficulty.h"
#include "platform/core/date_time.h"

namespace engine {

class DynamicDifficultyConfig;
class IRandomProvider;

// A share of the world's stages, which may be a little above 1. Draws once, unless the history is empty or the time is
// as good as used up.
float CalculateMetaDifficulty(const DynamicDifficultyConfig& config, platform::TimeSpan worldTargetTime,
                              std::span<const MetaDynamicDifficultyData::GameDdaData> lostRuns,
                              IRandomProvider& random);

}  // namespace engine
