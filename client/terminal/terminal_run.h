// A whole run in words: it is told as it goes, and asks whoever plays it.
#pragma once

#include <functional>
#include <ostream>
#include <string>
#include <vector>

#include "client/terminal/questions.h"
#include "platform/core/described.h"

namespace client {

// A run follows from content, its hero, its seed and its answers; the rest is what it came to.
struct Replay {
  engine::HeroType Hero = engine::HeroType::StartingHero;
  std::int32_t Seed = 0;
  std::vector<std::string> Answers;

  std::vector<std::int64_t> Balances;  // after each spin
  std::int32_t StagesCompleted = 0;
  bool DidWin = false;
  std::int32_t FinalSeed = 0;

  static void Describe(platform::Description<Replay>& type);
};

// Offers and cooldowns go by the clock. For a seed to give the same run however long its player thinks, it stands
// still.
inline const platform::DateTime TimeOfEveryRun = platform::DateTime::Utc(2024, 2, 28, 12, 0);

// Gives one of the question's answers, or none to stop playing.
using Chooser = std::function<platform::Ptr<const Answer>(const Question&)>;

// Until the world is cleared or the run is lost. The player is past the tutorial and owns every relic.
Replay PlayRun(engine::IGameContainer& engine, engine::HeroType hero, std::int32_t seed, const Chooser& choose,
               std::ostream& out);

}  // namespace client
