// Shows a toast for each completed achievement, as soon as the run allows it.
#pragma once

#include "client/notifications/notification_handler.h"
#include "engine/model/notifications/progress.h"

namespace client {

class AchievementContext;
class ToastProvider;
class VarnholdResourceProvider;

class AchievementCompletedNotificationHandler final
    : public NotificationHandlerBase<engine::AchievementCompletedNotification> {
 public:
  void Inject(EngineNotificationsContainer& notifications, const AchievementContext& achievements,
              const VarnholdResourceProvider& resourceProvider, ToastProvider& toasts);

 private:
  bool HandleFromReactiveNotification() const override { return true; }
  platform::Task<> HandleNotificationInternal(
      platform::Ref<engine::AchievementCompletedNotification> completed) override;

  platform::Ptr<EngineNotificationsContainer> _notifications;
  platform::Ptr<const AchievementContext> _achievements;
  platform::Ptr<const VarnholdResourceProvider> _resourceProvider;
  platform::Ptr<ToastProvider> _toasts;
};

}  // namespace client
