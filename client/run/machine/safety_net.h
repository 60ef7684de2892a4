// Runs one step of a run, and keeps the run going if that step fails:
//
//   const SafetyNet net(_scenes);
//   if (!co_await net.Carries(handler.Handle(state), "EntityPickInputState")) …
//
// A failure is reported once, with the step's name. Popups that were opened after the construction of the SafetyNet are
// closed, because they would otherwise stay on the screen. The failed step's locks and holds are released by then.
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

  // Returns whether the step has succeeded. A step that ends because its popup was closed by other code hasn't, but
  // isn't reported.
  platform::Task<bool> Carries(platform::Task<> step, std::string name) const;

 private:
  ScenesController& _scenes;
  const std::vector<SceneName> _openBefore;
};

}  // namespace client
