// The screens between two stages.
#pragma once

#include <functional>

#include "platform/async/task.h"

namespace client {

class ScenesController;
struct StageCompletedData;

struct StageEndMapModel {
  platform::Ref<const client::StageCompletedData> StageCompletedData;
  // Lets the top bar show the experience that the stage has given.
  std::function<void()> ReleasePlayerLevel;
};

class IStageEndMap {
 public:
  // The map unloads itself at the end: after the victory's screen, or when the run goes on.
  virtual platform::Task<> PlayExitAnimation(bool isVictory) = 0;
  virtual float DelayShowVictoryScreen() const = 0;

 protected:
  virtual ~IStageEndMap() = default;
};

// Shows the celebration and then the map, until the player goes on. The map stays loaded afterwards.
platform::Task<platform::Weak<IStageEndMap>> ShowEndStageMap(ScenesController& scenes, StageEndMapModel model);

}  // namespace client
