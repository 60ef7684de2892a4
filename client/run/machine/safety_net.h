// Spread under a part of a run, so that its failure costs the player a moment and not the run:
//
//   const SafetyNet net(_scenes);
//   if (!co_await net.Carries(handler.Handle(state), "EntityPickInputState")) …
//
// What falls is reported once, under its name, and the popups that the run has opened since the net was spread are
// closed, so that none is left lying over the screen. Locks and holds have gone by then, with the code that had them.
#pragma once

#include <string>
#include <vector>

#include "client/ui/scenes/scene_consts.h"
#include "platform/async/task.h"

namespace client {

class ScenesController;

class SafetyNet {
 public:
  explicit SafetyNet(ScenesController& scenes);

  // Whether the step has ended well. A popup that was closed over its head ends it too, but is no failure to report.
  platform::Task<bool> Carries(platform::Task<> step, std::string name) const;

 private:
  ScenesController& _scenes;
  const std::vector<SceneName> _openBefore;
};

}  // namespace client
