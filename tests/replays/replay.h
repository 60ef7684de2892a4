// A whole run, written down.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "platform/core/described.h"
#include "tests/replays/questions.h"

namespace engine {

// A run follows from content, its hero, its seed and its answers; the rest is what it came to.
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

// Gives one of the question's answers, or none to stop playing.
using Chooser = std::function<platform::Ptr<const Answer>(const Question&)>;

// Until the world is cleared or the run is lost. The player is past the tutorial and owns every relic.
Replay PlayRun(IGameContainer& services, HeroType hero, std::int32_t seed, const Chooser& choose);

}  // namespace engine
