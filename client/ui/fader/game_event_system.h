// Keeps the player's touches from every screen while anybody holds a lock, unless somebody forces it open.
#pragma once

#include "client/utils/data/shared_resource_access.h"
#include "client/utils/scene/singleton.h"

namespace client {

class GameEventSystemSingleton final : public VxSingleton<GameEventSystemSingleton> {
 public:
  using Key = SharedResourceAccess::Key;

  // A holder that holds already is logged, and gets an empty hold.
  platform::Hold LockGameEventSystem(Key holder) { return _lockEventSystem.Acquire(std::move(holder)); }
  platform::Hold LockGameEventSystem() { return _lockEventSystem.Acquire(); }
  // For a popup that must be usable whatever is locked.
  platform::Hold ForceUnlockGameEventSystem(Key holder) { return _forceUnlockEventSystem.Acquire(std::move(holder)); }
  platform::Hold ForceUnlockGameEventSystem() { return _forceUnlockEventSystem.Acquire(); }

  // Whether there is a lock, forced open or not.
  platform::ReadOnlyReactiveProperty<bool> IsUsed() const;
  void Debug() const;

 private:
  void InternalInit() override;

  SharedResourceAccess _lockEventSystem;
  SharedResourceAccess _forceUnlockEventSystem;
  platform::Hold _inputLock;
};

}  // namespace client
