// Calls the functions of components in every frame. Only for this folder; other code uses Node and Component.
#pragma once

#include <cstdint>
#include <functional>
#include <vector>

#include "platform/async/main_loop.h"
#include "platform/scene/component.h"

namespace platform {

class Stage {
 public:
  Stage();
  ~Stage();

  Node& World() const { return *_world; }

  void Enlist(Component& component);
  void AddRoutine(Ref<RunningRoutine> routine) { _routines.push_back(std::move(routine)); }
  void DestroyLater(std::function<void()> destroy) { _doomed.push_back(std::move(destroy)); }

  std::uint64_t Revision = 0;

 private:
  void StartNewcomers();
  void RunOnAll(void (Component::*hook)());
  void StepRoutines(FramePhase phase);
  void DestroyDoomed();
  void Clear();

  Ref<Node> _world;
  std::vector<Ref<Component>> _newcomers;
  std::vector<Ref<Component>> _running;  // sorted by execution order; disabled ones are removed at the end of the frame
  std::vector<Ref<RunningRoutine>> _routines;
  std::vector<std::function<void()>> _doomed;
  std::vector<FrameStep> _steps;
  CancellationRegistration _ending;
};

Stage& TheStage();

}  // namespace platform
