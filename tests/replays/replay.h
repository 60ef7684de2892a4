// The recording of a whole run.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "platform/core/described.h"
#include "tests/replays/questions.h"

namespace engine {

// Content, hero, seed and answers determine a run completely. The other members are its result.
struct Replay {
  HeroType Hero = HeroType::StartingHero;
  std::int32_t Seed = 0;
  std::vector<std::string> Answers;

  std::vector<std::int64_t> Balances;  // after each spin
  std::int32_t StagesCompleted = 0;
  bool DidWin = false;
  std::int32_t FinalSeed = 0;

  static void Describe(platform::Description<Replay>& type);
};

// Returns one of the question's answers, or none to stop playing.
using Chooser = std::function<platform::Ptr<const Answer>(const Question&)>;

// Plays until the world is cleared or the run is lost. The player has finished the tutorial and owns every relic.
Replay PlayRun(IGameContainer& services, HeroType hero, std::int32_t seed, const Chooser& choose);

}  // namespace engine
