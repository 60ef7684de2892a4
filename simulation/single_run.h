// Plays one run of an experienced player, in any world.
#pragma once

#include "simulation/run_player.h"

namespace engine {

struct RunSetUp {
  HeroType Hero = HeroType::StartingHero;
  int World = 0;  // the index of the hero's world
  engine::Habits Habits = {};
};

// Fulfils all conditions that unlock symbols, except those for runs and levels.
void DoEveryDeed(Player& player, const GameMetadataController& content);

void BeginSingleRun(TrialEngine& engine, const RunSetUp& setUp, std::uint32_t seed);
// The same seed always gives the same run.
RunRecord PlaySingleRun(TrialEngine& engine, const RunSetUp& setUp, std::uint32_t seed);

}  // namespace engine
