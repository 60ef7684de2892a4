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
  explicit InternetSyncContext(EngineNotificationsContainer& notifications) : _notifications(notifications) {}
  void Initialize() override;
  void Dispose() override { _disposable.Dispose(); }

  platform::ReadOnlyReactiveProperty<bool> IsInternetSynced() const { return _isInternetSynced; }

 private:
  EngineNotificationsContainer& _notifications;
  platform::ReactiveProperty<bool> _isInternetSynced{true};
  platform::Subscription _disposable;
};

class SyncIconController final : public platform::Component, public IAutoInitializable {
 public:
  void Inject(InternetSyncContext& context, PlayerIdentity& identity, IMetaEngineBridge& metaEngineBridge);
  void Initialize() override;
  void Dispose() override { _compositeDisposable.DisposeItemsAndClear(); }

  static void Describe(platform::Description<SyncIconController>& type);

 private:
  platform::Task<> TrySyncEngine();

  platform::Weak<platform::Button> _outOfSyncButton;

  platform::Ptr<InternetSyncContext> _context;
  platform::Ptr<PlayerIdentity> _identity;
  platform::Ptr<IMetaEngineBridge> _metaEngineBridge;
  bool _isTryingToSync = false;
  platform::DisposalList _compositeDisposable;
};

}  // namespace client
