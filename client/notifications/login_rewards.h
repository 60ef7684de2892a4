// Claims and shows the gift for linking an account, when the run next allows a popup. If the engine refuses the claim,
// nothing is shown, and it isn't tried again until the next start. One for the application.
#pragma once

#include "client/integration/mirrors/notifications.h"
#include "platform/container/container.h"

namespace engine {
struct FacebookLoginRewardsNotification;
}

namespace client {

class IMetaEngineBridge;
class PlayerDataController;
class VarnholdResourceProvider;

class FacebookLoginRewardsNotificationHandler final : public platform::IInitializable, public platform::IDisposable {
 public:
  struct Needs {
    EngineNotificationsContainer& Notifications;
    IMetaEngineBridge& MetaBridge;
    PlayerDataController& PlayerData;
    const VarnholdResourceProvider& Resources;
  };
  explicit FacebookLoginRewardsNotificationHandler(const Needs& needs) : _needs(needs) {}
  void Initialize() override;
  void Dispose() override { _additions.Dispose(); }

  platform::Task<> Handle(platform::Ref<engine::FacebookLoginRewardsNotification> gift, ScenesController& scenes);

 private:
  void OnClaimableAdd(const platform::Ref<engine::IClaimableNotification>& notification);

  const Needs _needs;
  platform::Subscription _additions;
};

}  // namespace client
