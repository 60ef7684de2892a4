/*
 * Drives the components through the phases of a frame, with one step per phase registered at the
 * main loop. Enlist puts a component among the newcomers; StartNewcomers sorts it into _running
 * and calls its Start once, and RunOnAll then calls the hook of each running one. Stopped
 * components are merely skipped until DestroyDoomed removes them at the end of the frame, so that
 * indexes stay valid while hooks run.
 */
#include "platform/scene/stage.h"

#include <algorithm>

#include "platform/async/application.h"

namespace platform {

Stage& TheStage() { return PerApplication<Stage>(); }

Stage::Stage() : _world(new Node(*this, "World")) {
  _world->SetOwner(Application::GetLifetime());
  _world->_isActive = true;
  _world->SetPivot({0, 0});
  _world->SetSize({1080, 1920});

  const auto every = [this](FramePhase phase, std::function<void()> step) {
    _steps.push_back(Application::Loop().EveryFrame(phase, std::move(step)));
  };
  every(FramePhase::Start, [this] { StartNewcomers(); });
  every(FramePhase::Update, [this] { RunOnAll(&Component::Update); });
  every(FramePhase::Routines, [this] { StepRoutines(FramePhase::Routines); });
  every(FramePhase::LateUpdate, [this] { RunOnAll(&Component::LateUpdate); });
  every(FramePhase::EndOfFrame, [this] { StepRoutines(FramePhase::EndOfFrame); });
  every(FramePhase::Destruction, [this] { DestroyDoomed(); });
  _ending = Application::GetLifetime().Token().OnCancelled([this] { Clear(); });
}

Stage::~Stage() {
  Clear();
  _world->DestroyNow();
}

void Stage::Clear() {
  while (!_world->Children().empty()) Ref(_world->Children().back())->DestroyNow();
  _newcomers.clear();
  DestroyDoomed();
}

void Stage::Enlist(Component& component) {
  // The flag prevents a second entry when a component is disabled and enabled again within a
  // frame.
  if (!std::exchange(component._isListed, true)) _newcomers.emplace_back(&component);
}

void Stage::StartNewcomers() {
  // Uses indexes, because starting a component may enable more of them.
  for (std::size_t i = 0; i < _newcomers.size(); ++i) {
    const Ref<Component> component = _newcomers[i];
    component->_isListed = component->_isRunning;
    if (!component->_isRunning) continue;
    const auto order = [](const Ref<Component>& other) { return other->ExecutionOrder(); };
    // Equal orders keep their sequence: with 0, 0, 5 running, a newcomer of order 0 lands at index
    // 2.
    _running.insert(std::ranges::upper_bound(_running, order(component), {}, order), component);
    if (!std::exchange(component->_hasStarted, true)) component->RunHook(&Component::Start);
  }
  _newcomers.clear();
}

void Stage::RunOnAll(void (Component::*hook)()) {
  StartNewcomers();
  for (std::size_t i = 0; i < _running.size(); ++i) {
    if (_running[i]->_isRunning) _running[i]->RunHook(hook);
  }
}

void Stage::StepRoutines(FramePhase phase) {
  // The count is fixed beforehand, so routines added during this pass wait for a later one.
  for (std::size_t i = 0, count = _routines.size(); i < count; ++i) {
    if (_routines[i]->IsDue(phase)) _routines[i]->Step();
  }
}

void Stage::DestroyDoomed() {
  while (!_doomed.empty()) {
    // Destroying may doom more objects. They collect in the emptied list, and the outer loop
    // repeats until none are left.
    for (const std::function<void()>& destroy : std::exchange(_doomed, {})) RunGuarded(destroy);
  }
  std::erase_if(_routines, [](const Ref<RunningRoutine>& routine) { return !routine->IsRunning(); });
  std::erase_if(_running,
                [](const Ref<Component>& component) { return !(component->_isListed = component->_isRunning); });
}

}  // namespace platform
