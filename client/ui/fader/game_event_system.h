// Blocks all taps while at least one lock is held, unless other code forces input to be unlocked.
#pragma once

#include "client/utils/data/shared_resource_access.h"
#include "client/utils/scene/singleton.h"

namespace client {

class GameEventSystemSingleton final : public VxSingleton<GameEventSystemSingleton> {
 public:
  using Key = SharedResourceAccess::Key;

  // If this holder has a lock already, that is logged, and the result is an empty hold.
  platform::Hold LockGameEventSystem(Key holder) { return _lockEventSystem.Acquire(std::move(holder)); }
  platform::Hold LockGameEventSystem() { return _lockEventSystem.Acquire(); }
  // For popups that must be usable even while input is locked.
  platform::Hold ForceUnlockGameEventSystem(Key holder) { return _forceUnlockEventSystem.Acquire(std::move(holder)); }
  platform::Hold ForceUnlockGameEventSystem() { return _forceUnlockEventSystem.Acquire(); }

  // Whether at least one lock is held, even if input is forced to be unlocked.
  platform::ReadOnlyReactiveProperty<bool> IsUsed() const;
  void Debug() const;

 private:
  void InternalInit() override;

  SharedResourceAccess _lockEventSystem;
  SharedResourceAccess _forceUnlockEventSystem;
  platform::Hold _inputLock;
};

}  // namespace client
