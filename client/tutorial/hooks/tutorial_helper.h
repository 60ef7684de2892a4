// What every script of the tutorial needs. Nothing of a script's place is stored: the gate tells it from the engine's
// counters.
#pragma once

#include "platform/async/task.h"
#include "platform/reactive/subscription.h"

namespace platform {
class Node;
}

namespace client {

class GameDataController;
class PlayerDataController;

// All count from 1, and the spin is the stage's next.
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

// It is hidden for two frames first, in which the step's screen comes to rest.
platform::Task<> ShowFingerOnTutorialItemLink(platform::Weak<platform::Node> finger, platform::CancellationToken token);

}  // namespace TutorialHelper

}  // namespace client
