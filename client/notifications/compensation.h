// Popups at the start of a run that tell the player about gems for changes to an old save.
#pragma once

#include "client/contracts/run/run_notifications.h"
#include "client/notifications/notification_handler.h"
#include "client/screens/owed_rewards/compensation.h"
#include "platform/scene/scenes.h"

namespace client {

template <class TNotification, CompensatedFor Loss>
class CompensationNotificationHandler : public NotificationHandlerBase<TNotification> {
 public:
  struct Needs : NotificationHandlerBase<TNotification>::Needs {
    ScenesController& Scenes;
  };
  void Inject(const Needs& needs) {
    NotificationHandlerBase<TNotification>::Inject(needs);
    _needs = needs;
  }

 private:
  platform::Task<> HandleNotificationInternal(platform::Ref<TNotification> notification) override {
    return ShowCompensation(_needs->Scenes, Loss, notification->GemCompensationAmount);
  }

  platform::Late<Needs> _needs;
};

class MigrationFromV5CompensationNotificationHandler final
    : public CompensationNotificationHandler<engine::MigrationFromPlayerV5EquipmentCompensationNotification,
                                             CompensatedFor::Equipment> {};

class PermaItemLostCompensationNotificationHandler final
    : public CompensationNotificationHandler<engine::PermaItemCompensationNotification, CompensatedFor::PermaItems> {};

// Shows both popups one after the other, because they are in the same scene.
class CompensationStep final : public IPopupStep {
 public:
  explicit CompensationStep(const platform::Scene& scene) : _scene(scene) {}

  PopupTurn Turn() const override { return PopupTurn::Last; }
  platform::Task<> TryShow(PopupMoment moment) override {
    if (!moment.IsGameEntrance) co_return;
    co_await _scene.Find<MigrationFromV5CompensationNotificationHandler>().Handle();
    co_await _scene.Find<PermaItemLostCompensationNotificationHandler>().Handle();
  }

 private:
  const platform::Scene& _scene;
};

}  // namespace client
