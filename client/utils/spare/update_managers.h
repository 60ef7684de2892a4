// Events before and after all normal updates of a frame.
#pragma once

#include "client/utils/scene/singleton.h"
#include "platform/reactive/property.h"

namespace client {

// If a handler of these two throws, the later ones are skipped in that frame.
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

// Raises the event of the PreUpdateManager on its node. If a handler throws, the others are still called.
class UpdateManager final : public VxSingleton<UpdateManager> {
 public:
  platform::Event<> OnPreUpdate;

  void Check(platform::Problems& problems) const override;

 private:
  void InternalInit() override;
  void InternalOnDestroy() override { OnPreUpdate.RemoveAll(); }
};

}  // namespace client
