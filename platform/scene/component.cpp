/*
 * Moves a component through its life by comparing what should be the case with flags for what has
 * already happened. FollowNode is the centre: SetEnabled and RunDestroyHooks change a flag and
 * then call it, and it runs the hooks that are due. Destroy only queues the work with the stage.
 * Routines are registered both here and with the stage, so that the component can stop them.
 */
#include "platform/scene/component.h"

#include <fmt/format.h>

#include "platform/container/scope.h"
#include "platform/core/log.h"
#include "platform/scene/stage.h"

namespace platform {

Scope& Component::GetScope() const { return *As<Scope>(Owner()); }

std::string Component::ToString() const {
  std::string text = Object::ToString();
  if (_node) text += " of " + _node->ToString();
  if (_file) text += fmt::format(" in {}:{}", *_file, _line);
  return text;
}

void Component::SetPlace(std::shared_ptr<const std::string> file, int line) {
  _file = std::move(file);
  _line = line;
}

void Component::SetEnabled(bool isEnabled) {
  if (std::exchange(_isEnabled, isEnabled) == isEnabled || !_node || _isDying) return;
  ++_node->_stage.Revision;
  FollowNode();
}

void Component::RunHook(void (Component::*hook)()) {
  const Lifetime::Entered entered(*Owner());
  const Log::About self(*this);
  RunGuarded([this, hook] { (this->*hook)(); });
}

// A hook may disable or destroy the component, so `kept` holds it alive and shouldRun is computed
// only after Awake. _isRunning changes before the hooks run, so a nested call doesn't repeat them.
void Component::FollowNode() {
  const Ref<Component> kept(this);
  if (_node->IsActive() && !_isDying && !std::exchange(_isAwake, true)) RunHook(&Component::Awake);
  if (!_node->IsActive()) StopAllRoutines();
  const bool shouldRun = _node->IsActive() && _isEnabled && !_isDying;
  if (std::exchange(_isRunning, shouldRun) == shouldRun) return;
  if (shouldRun) {
    _node->_stage.Enlist(*this);
    RunHook(&Component::OnEnable);
  } else {
    RunGuarded([this] { _untilDisabled.DisposeItemsAndClear(); });
    RunHook(&Component::OnDisable);
  }
}

void Component::RunDestroyHooks() {
  if (std::exchange(_isDying, true)) return;
  // With _isDying set, this can only switch off: OnDisable runs if the component was running, and
  // Awake no longer can.
  FollowNode();
  if (_isAwake) RunHook(&Component::OnDestroy);
  StopAllRoutines();
  if (_destruction) RunGuarded([this] { _destruction->Cancel(); });
  RunGuarded([this] { _untilDisabled.Dispose(); });
  RunGuarded([this] { _untilDestroyed.Dispose(); });
}

void Component::Destroy() {
  if (_isDying) return;
  _node->_stage.DestroyLater([self = Ref<Component>(this)] {
    // Destroy may have been called twice before the stage gets here, or the hooks may have run in
    // another way.
    if (self->_isDying) return;
    self->RunDestroyHooks();
    self->MarkDestroyed();
    self->_origin = nullptr;
    std::erase(self->_node->_components, self);
    ++self->_node->_stage.Revision;
  });
}

CancellationToken Component::DestroyToken() {
  if (!_destruction) _destruction.emplace();
  // A token requested after the destruction is cancelled from the start.
  if (_isDying) _destruction->Cancel();
  return _destruction->Token();
}

RoutineHandle Component::StartRoutine(Routine routine) {
  if (!_node->IsActive() || _isDying) {
    Log::Error("A routine cannot start on an inactive node", this);
    return {};
  }
  std::erase_if(_routines, [](const RoutineHandle& handle) { return !handle.IsRunning(); });
  const auto running = Make<RunningRoutine>(std::move(routine), Ref<Scoped>(this));
  _routines.emplace_back(running);
  _node->_stage.AddRoutine(running);
  // The first step comes last, so that a step that deactivates the node also stops this routine.
  running->Step();
  return RoutineHandle(running);
}

void Component::StopAllRoutines() {
  for (const RoutineHandle& routine : std::exchange(_routines, {})) routine.Stop();
}

}  // namespace platform
