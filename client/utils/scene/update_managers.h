// Events before and after all ordinary updates of a frame, and the flag that says that the application is quitting.
#pragma once

#include "client/utils/scene/singleton.h"
#include "platform/reactive/property.h"

namespace client {

// On these two, a handler that throws stops the later ones for that frame.
class PreUpdateManager final : public platform::Component {
 public:
  platform::Event<> OnPreUpdate;

 private:
  int ExecutionOrder() const override { return -1000; }
  void Update() override { OnPreUpdate.Invoke(); }
  void OnDestroy() override { OnPreUpdate.RemoveAll(); }
};

class PostUpdateManager final : public platform::Component {
 public:
  platform::Event<> OnPostUpdate;

 private:
  int ExecutionOrder() const override { return 1000; }
  void Update() override { OnPostUpdate.Invoke(); }
  void OnDestroy() override { OnPostUpdate.RemoveAll(); }
};

// Passes on the event of its node's PreUpdateManager, with a guard round each handler.
class UpdateManager final : public VxSingleton<UpdateManager> {
 public:
  platform::Event<> OnPreUpdate;

  void Check(platform::Problems& problems) const override;

 private:
  void InternalInit() override;
  void InternalOnDestroy() override { OnPreUpdate.RemoveAll(); }
};

class IsQuittingManager {
 public:
  // Before the first scene loads.
  static void Initialize();
  static platform::ReadOnlyReactiveProperty<bool> IsQuitting();
};

}  // namespace client
