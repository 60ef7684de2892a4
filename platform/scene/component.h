// A part of a node that gives it a look or a behaviour. Its described members are the fields that files can set; see
// component_type.h.
//
// The order of calls: first `Inject(const Needs&)`, if it exists, with services of the scope, even on an inactive node.
// When the node becomes active for the first time, Awake and then OnEnable. Before the first Update, Start. OnDestroy
// is called only if Awake was. If one of these functions throws, that is reported and has no other effect.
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
  // Also works after the component was destroyed.
  Node& GetNode() const { return *_node; }
  // The scope whose services it has received. Throws if the node belongs to no scene.
  Scope& GetScope() const;
  // For example "Button of OutOfSpins/pay in assets/scenes/run_end/out_of_spins.yaml:12". The file is only given if the
  // component comes from one.
  std::string ToString() const override;

  bool IsEnabled() const { return _isEnabled; }
  // True between OnEnable and OnDisable.
  bool IsActiveAndEnabled() const { return _isRunning; }
  void SetEnabled(bool isEnabled);

  // Destroys only this component, in the destruction phase of this frame.
  void Destroy();
  // These also work if the component was never active.
  CancellationToken DestroyToken();
  DisposalList& UntilDestroyed() { return _untilDestroyed; }
  DisposalList& UntilDisabled() { return _untilDisabled; }

  // Runs the routine's first step at once. The routine stops silently when the node is deactivated or the component is
  // destroyed, but not when the component is disabled. On an inactive node this is an error, and the routine doesn't
  // run.
  RoutineHandle StartRoutine(Routine routine);
  void StopAllRoutines();

  // Called by the code that creates the component from a file.
  void SetPlace(std::shared_ptr<const std::string> file, int line);
  // Reports errors in the fields that the file has set. At this time the component is not active and has no services,
  // but its references are set.
  virtual void Check(Problems&) const {}
  // Called when a clip has changed the described members.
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
  // Components with a lower number are updated first. If the numbers are equal, the order in which they started counts.
  virtual int ExecutionOrder() const { return 0; }

 private:
  friend class Node;
  friend class Stage;

  void RunHook(void (Component::*hook)());
  void FollowNode();
  void RunDestroyHooks();

  Ref<Node> _node;
  // Keeps the scope alive whose services the component uses, even if its node is moved to another scene.
  Ref<Lifetime> _origin;
  std::shared_ptr<const std::string> _file;
  int _line = 0;
  bool _isEnabled = true;
  bool _isAwake = false;
  bool _isRunning = false;
  bool _hasStarted = false;
  bool _isListed = false;  // in the lists of Stage
  bool _isDying = false;
  std::vector<RoutineHandle> _routines;
  std::optional<CancellationSource> _destruction;
  DisposalList _untilDestroyed;
  DisposalList _untilDisabled;
};

}  // namespace platform
