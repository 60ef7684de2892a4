// Has the player take over the save that the server holds for them, and begins a new run with it. It comes at any
// moment, and outlasts whatever the run was showing.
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

// While the popup is up, a further offer is dropped.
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
