// A small icon that is visible while the server may not have all of the player's progress. A tap lets the engine check
// again.
#pragma once

#include "client/utils/scene/auto_initializable.h"
#include "platform/reactive/property.h"
#include "platform/scene/component.h"

namespace platform {
class Button;
}

namespace client {

class EngineNotificationsContainer;
class IMetaEngineBridge;
class PlayerIdentity;

// Keeps the engine's last notification about this, and removes such notifications from the container.
class InternetSyncContext final : public platform::IInitializable, public platform::IDisposable {
 public:
  struct Needs {
    EngineNotificationsContainer& Notifications;
  };
  explicit InternetSyncContext(const Needs& needs) : _needs(needs) {}
  void Initialize() override;
  void Dispose() override { _disposable.Dispose(); }

  platform::ReadOnlyReactiveProperty<bool> IsInternetSynced() const { return _isInternetSynced; }

 private:
  const Needs _needs;
  platform::ReactiveProperty<bool> _isInternetSynced{true};
  platform::Subscription _disposable;
};

class SyncIconController final : public platform::Component, public IAutoInitializable {
 public:
  struct Needs {
    InternetSyncContext& Sync;
    PlayerIdentity& Identity;
    IMetaEngineBridge& MetaBridge;
  };
  void Inject(const Needs& needs) { _needs = needs; }
  void Initialize() override;
  void Dispose() override { _compositeDisposable.DisposeItemsAndClear(); }

  static void Describe(platform::Description<SyncIconController>& type);

 private:
  platform::Task<> TrySyncEngine();

  platform::Weak<platform::Button> _outOfSyncButton;

  platform::Late<Needs> _needs;
  bool _isTryingToSync = false;
  platform::DisposalList _compositeDisposable;
};

}  // namespace client
