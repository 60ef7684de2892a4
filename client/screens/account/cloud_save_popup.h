// Lets the player replace the device's save by the server's, and then starts a new run. It can open at any moment, and
// stays open when the old run closes.
#pragma once

#include "client/contracts/online_popups.h"
#include "client/ui/windows/choice_popup.h"

namespace client {

class Deliveries;
class DescriptionParser;
class EngineNotificationsContainer;
class IMetaEngineBridge;
class PlayerDataController;

class CloudSavePopup final : public ChoicePopup {
 public:
  struct Needs {
    IMetaEngineBridge& MetaBridge;
    PlayerDataController& PlayerData;
    ScenesController& Scenes;
    EngineNotificationsContainer& Notifications;
    DescriptionParser& Descriptions;
  };
  void Inject(const Needs& needs) { _needs = needs; }
  platform::Task<> Converse(platform::Ref<const engine::RemoteSaveSyncRequiredNotification> notification);

 private:
  platform::Late<Needs> _needs;
};

// Ignores further saves while the popup is open, because the engine adopts the newest anyway.
class CloudSavePopupOpener final : public ICloudSavePopup {
 public:
  struct Needs {
    ScenesController& Scenes;
    const PlayerDataController& PlayerData;
    client::Deliveries& Deliveries;
  };
  explicit CloudSavePopupOpener(const Needs& needs) : _needs(needs) {}
  void ShowCloudSavePopup(platform::Ref<const engine::RemoteSaveSyncRequiredNotification> notification) override;

 private:
  platform::Task<> Offer(platform::Ref<const engine::RemoteSaveSyncRequiredNotification> notification);

  const Needs _needs;
  platform::Task<> _offer = platform::Task<>::CompletedTask();
};

}  // namespace client
