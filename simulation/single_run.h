// One run of a player who has been at it for a while, in a world of choice.
#pragma once

#include "simulation/run_player.h"

namespace engine {

struct RunSetUp {
  HeroType Hero = HeroType::StartingHero;
  int World = 0;  // the hero's first or second
  engine::Habits Habits = {};
};

// Has done all that unlocks symbols, but for runs and levels.
void DoEveryDeed(Player& player, const GameMetadataController& content);

void BeginSingleRun(TrialEngine& engine, const RunSetUp& setUp, std::uint32_t seed);
// The same seed plays the same run.
RunRecord PlaySingleRun(TrialEngine& engine, const RunSetUp& setUp, std::uint32_t seed);

}  // namespace engine
