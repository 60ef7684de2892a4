// That the player has got on with a quest or an achievement, told by a toast. It would lie over a choice, or over the
// head of the board while that is read: before a stage's first spin there is time for it.
#pragma once

#include "client/integration/mirrors/notifications.h"
#include "client/ui/toasts/toast_provider.h"

namespace client {

class ProgressNews : public IImmediateNotification {
 public:
  ProgressNews(const EngineNotificationsContainer& notifications, ToastProvider& toasts)
      : _notifications(notifications), _toasts(toasts) {}

  platform::Task<bool> Handle(ScenesController& scenes, InputState next) final;

 private:
  // None if by then there is nothing to tell.
  virtual std::optional<ToastModel> Toast(ScenesController& scenes) const = 0;
  bool IsLastOfItsKind() const;

  const EngineNotificationsContainer& _notifications;
  ToastProvider& _toasts;
};

}  // namespace client
