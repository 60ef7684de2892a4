// Functions for all scripts of the tutorial. The progress of a script isn't stored. Reach() finds it out from the
// engine's counters.
#pragma once

#include "platform/async/task.h"
#include "platform/reactive/subscription.h"

namespace platform {
class Node;
}

namespace client {

class GameDataController;
class PlayerDataController;

// All three are counted from 1. The spin is the stage's next one.
struct TutorialStepKey {
  std::int64_t Run;
  std::int64_t Stage;
  std::int64_t Spin;

  auto operator<=>(const TutorialStepKey&) const = default;
};

enum class TutorialShouldShowStateType : std::int32_t { NotYet, OnTime, AlreadyPassed };

namespace TutorialHelper {

TutorialShouldShowStateType CheckState(const PlayerDataController& playerData, GameDataController& gameData,
                                       TutorialStepKey key);

platform::Hold BlockInputForAWhile();

// Hides the finger for two frames first, until the step's screen has settled.
platform::Task<> ShowFingerOnTutorialItemLink(platform::Weak<platform::Node> finger, platform::CancellationToken token);

}  // namespace TutorialHelper

}  // namespace client
