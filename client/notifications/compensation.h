// No flow of the game tells of a migration's gems yet: these leave their notifications where they are until somebody
// calls Handle.
#pragma once

#include "client/notifications/notification_handler.h"
#include "client/screens/owed_rewards/compensation.h"

namespace client {

template <class TNotification, CompensatedFor Loss>
class CompensationNotificationHandler : public NotificationHandlerBase<TNotification> {
 public:
  void Inject(EngineNotificationsContainer& notifications, ScenesController& scenes) {
    NotificationHandlerBase<TNotification>::Inject(notifications);
    _scenes = scenes;
  }

 private:
  platform::Task<> HandleNotificationInternal(platform::Ref<TNotification> notification) override {
    return ShowCompensation(*_scenes, Loss, notification->GemCompensationAmount);
  }

  platform::Ptr<ScenesController> _scenes;
};

class MigrationFromV5CompensationNotificationHandler final
    : public CompensationNotificationHandler<engine::MigrationFromPlayerV5EquipmentCompensationNotification,
                                             CompensatedFor::Equipment> {};

class PermaItemLostCompensationNotificationHandler final
    : public CompensationNotificationHandler<engine::PermaItemCompensationNotification, CompensatedFor::PermaItems> {};

}  // namespace client
