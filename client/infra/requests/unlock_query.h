// Asks the engine whether the player has unlocked something.
#pragma once

#include "platform/reactive/property.h"

namespace engine {
class IContentLocker;
}

namespace client {

class IMetaEngineBridge;

// If the query fails, that has been reported, and the result is `otherwise`.
bool IsUnlocked(IMetaEngineBridge& bridge, const engine::IContentLocker& locker, bool otherwise = false);

inline void RefreshUnlockFlag(platform::ReactiveProperty<bool>& flag, IMetaEngineBridge& bridge,
                              const engine::IContentLocker& locker) {
  flag.Set(IsUnlocked(bridge, locker, /*otherwise=*/flag.Value()));
}

}  // namespace client
