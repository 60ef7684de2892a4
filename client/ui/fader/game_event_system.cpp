/*
 * Joins two sets of holds, locks and forced unlocks, into one lock on the device's input.
 */
#include "client/ui/fader/game_event_system.h"

#include "platform/core/log.h"
#include "platform/device/input.h"

namespace client {

using namespace platform;

ReadOnlyReactiveProperty<bool> GameEventSystemSingleton::IsUsed() const {
  return _lockEventSystem.OnSharedResourceAccessStatusChange();
}

void GameEventSystemSingleton::Debug() const {
  Log::Info("GameEventSystemSingleton Debug Print");
  _lockEventSystem.PrintDebug();
}

void GameEventSystemSingleton::InternalInit() {
  // Runs at each change of either side. While a lock is held, a forced unlock frees input, and
  // when that ends, input is locked again.
  CombineLatest([](bool isLocked, bool isForced) { return isLocked && !isForced; }, IsUsed(),
                _forceUnlockEventSystem.OnSharedResourceAccessStatusChange())
      .Subscribe([this](bool isOff) { _inputLock = isOff ? TheInput().Lock("GameEventSystemSingleton") : Hold(); })
      .AddTo(UntilDestroyed());
  // Otherwise input could stay locked after this object is gone.
  UntilDestroyed().Add(Subscription([this] { _inputLock.Dispose(); }));
}

}  // namespace client
