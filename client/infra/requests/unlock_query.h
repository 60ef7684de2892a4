// Whether the player has met a locker of content, by the engine's word.
#pragma once

#include "platform/reactive/property.h"

namespace engine {
class IContentLocker;
}

namespace client {

class IMetaEngineBridge;

// A query that fails has been reported, and gives `otherwise`.
bool IsUnlocked(IMetaEngineBridge& bridge, const engine::IContentLocker& locker, bool otherwise = false);

inline void RefreshUnlockFlag(platform::ReactiveProperty<bool>& flag, IMetaEngineBridge& bridge,
                              const engine::IContentLocker& locker) {
  flag.Set(IsUnlocked(bridge, locker, /*otherwise=*/flag.Value()));
}

}  // namespace client
