// Gives a node looks or behaviour. Its authored fields are its described members; see component_type.h.
//
// Its life: `Inject(A&, B&)`, if it has one, is filled from its scope, also on an inactive node. Awake runs inside the
// call that first makes its node active, then OnEnable; Start before its first Update. OnDestroy runs only if Awake
// did. What a hook throws is reported and spoils nothing else.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "platform/async/task.h"
#include "platform/container/injectable.h"
#include "platform/scene/node.h"
#include "platform/scene/routine.h"

namespace platform {

class Problems;
class Scope;

class Component : public Scoped, public Injectable {
 public:
  // Still answers after destruction.
  Node& GetNode() const { return *_node; }
  // The one that injected it. Throws on a node that belongs to no scene.
  Scope& GetScope() const;
  // "Button of OutOfSpins/pay in assets/scenes/run_end/out_of_spins.yaml:12", the last if a file describes it.
  std::string ToString() const override;

  bool IsEnabled() const { return _isEnabled; }
  // Between OnEnable and OnDisable.
  bool IsActiveAndEnabled() const { return _isRunning; }
  void SetEnabled(bool isEnabled);

  // Only this component, in this frame's destruction phase.
  void Destroy();
  // These act also if it never woke.
  CancellationToken DestroyToken();
  DisposalList& UntilDestroyed() { return _untilDestroyed; }
  DisposalList& UntilDisabled() { return _untilDisabled; }

  // Runs its first step at once. It stops silently when the node is deactivated or the component destroyed, but not
  // when the component is disabled. On an inactive node it is an error, and doesn't run.
  RoutineHandle StartRoutine(Routine routine);
  void StopAllRoutines();

  // For what builds it from a file.
  void SetPlace(std::shared_ptr<const std::string> file, int line);
  // Says what is wrong with it as it was authored. It is asleep and not injected, but its references are filled.
  virtual void Check(Problems&) const {}
  // A clip has written to its described members.
  virtual void OnFieldsChanged() {}

 protected:
  Component() = default;

  virtual void Awake() {}
  virtual void OnEnable() {}
  virtual void Start() {}
  virtual void Update() {}
  virtual void LateUpdate() {}
  virtual void OnChildrenChanged() {}
  virtual void OnDisable() {}
  virtual void OnDestroy() {}
  // Lower ones update first; equal ones in the order in which they started.
  virtual int ExecutionOrder() const { return 0; }

 private:
  friend class Node;
  friend class Stage;

  void RunHook(void (Component::*hook)());
  void FollowNode();
  void RunDestroyHooks();

  Ref<Node> _node;
  // Keeps what it was injected with for as long as it lives, wherever its node is moved.
  Ref<Lifetime> _origin;
  std::shared_ptr<const std::string> _file;
  int _line = 0;
  bool _isEnabled = true;
  bool _isAwake = false;
  bool _isRunning = false;
  bool _hasStarted = false;
  bool _isListed = false;  // in the stage's lists
  bool _isDying = false;
  std::vector<RoutineHandle> _routines;
  std::optional<CancellationSource> _destruction;
  DisposalList _untilDestroyed;
  DisposalList _untilDisabled;
};

}  // namespace platform
