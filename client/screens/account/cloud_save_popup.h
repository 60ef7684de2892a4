// Lets the player replace the device's save by the server's, and then starts a new run. It can open at any moment, and
// stays open when the old run closes.
#pragma once

#include "client/contracts/online_popups.h"
#include "client/ui/windows/choice_popup.h"

namespace client {

class Deliveries;
class EngineNotificationsContainer;
class IMetaEngineBridge;
class PlayerDataController;

class CloudSavePopup final : public ChoicePopup {
 public:
  void Inject(IMetaEngineBridge& metaEngineBridge, PlayerDataController& playerData, ScenesController& scenes,
              EngineNotificationsContainer& notifications);
  platform::Task<> Converse(platform::Ref<const engine::RemoteSaveSyncRequiredNotification> notification);

 private:
  platform::Ptr<IMetaEngineBridge> _metaEngineBridge;
  platform::Ptr<PlayerDataController> _playerData;
  platform::Ptr<ScenesController> _scenes;
  platform::Ptr<EngineNotificationsContainer> _notifications;
};

// Ignores further saves while the popup is open.
class CloudSavePopupOpener final : public ICloudSavePopup {
 public:
  CloudSavePopupOpener(ScenesController& scenes, const PlayerDataController& playerData, Deliveries& deliveries)
      : _scenes(scenes), _playerData(playerData), _deliveries(deliveries) {}
  void ShowCloudSavePopup(platform::Ref<const engine::RemoteSaveSyncRequiredNotification> notification) override;

 private:
  platform::Task<> Offer(platform::Ref<const engine::RemoteSaveSyncRequiredNotification> notification);

  ScenesController& _scenes;
  const PlayerDataController& _playerData;
  Deliveries& _deliveries;
  platform::Task<> _offer = platform::Task<>::CompletedTask();
};

}  // namespace client
