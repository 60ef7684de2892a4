// The screens between two stages.
#pragma once

#include <functional>

#include "platform/async/task.h"

namespace client {

class ScenesController;
struct StageCompletedData;

struct StageEndMapModel {
  platform::Ref<const client::StageCompletedData> StageCompletedData;
  // Lets the top bar show the experience that has been won.
  std::function<void()> ReleasePlayerLevel;
};

class IStageEndMap {
 public:
  // It unloads itself in the end: after the victory's screen, or when the run has moved on.
  virtual platform::Task<> PlayExitAnimation(bool isVictory) = 0;
  virtual float DelayShowVictoryScreen() const = 0;

 protected:
  virtual ~IStageEndMap() = default;
};

// The celebration and then the way ahead, until the player goes on. The map is still there afterwards.
platform::Task<platform::Weak<IStageEndMap>> ShowEndStageMap(ScenesController& scenes, StageEndMapModel model);

}  // namespace client
