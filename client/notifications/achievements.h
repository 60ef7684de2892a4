// Shows a toast for each completed achievement, as soon as the run allows it and the spin that completed it has been
// shown.
#pragma once

#include "client/notifications/notification_handler.h"
#include "engine/model/notifications/progress.h"

namespace client {

class AchievementContext;
class QuestsContentController;
class ToastProvider;
class VarnholdResourceProvider;

class AchievementCompletedNotificationHandler final
    : public NotificationHandlerBase<engine::AchievementCompletedNotification> {
 public:
  struct Needs : NotificationHandlerBase::Needs {
    const AchievementContext& Achievements;
    const QuestsContentController& Quests;
    const VarnholdResourceProvider& Resources;
    ToastProvider& Toasts;
  };
  void Inject(const Needs& needs) {
    NotificationHandlerBase::Inject(needs);
    _needs = needs;
  }

 private:
  bool HandleFromReactiveNotification() const override { return true; }
  platform::Task<> HandleNotificationInternal(
      platform::Ref<engine::AchievementCompletedNotification> completed) override;

  platform::Late<Needs> _needs;
};

}  // namespace client
