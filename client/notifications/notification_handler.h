// Base class of components that show all notifications of one type, including those that arrived before the component
// was created. They are removed from the container and handled one after the other. If one fails, it isn't repeated,
// and the next one follows.
#pragma once

#include "client/integration/mirrors/notifications.h"
#include "client/utils/data/single_execution_gate.h"
#include "client/utils/scene/auto_initializable.h"
#include "platform/scene/component.h"

namespace client {

template <class TNotificationType>
class NotificationHandlerBase : public platform::Component, public IAutoInitializable {
 public:
  struct Needs {
    EngineNotificationsContainer& Notifications;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  void Initialize() override {
    if (!HandleFromReactiveNotification()) return;
    const auto& notifications = _needs->Notifications.Notifications();
    _additions = notifications.ObserveAdd().Subscribe([this](const auto& added) { NotificationAdded(*added.Value); });
    for (const auto& waiting : std::vector(notifications.Items())) NotificationAdded(*waiting);
  }
  void Dispose() override { _additions.Dispose(); }

  // Handles the first notification of this type, if there is one.
  platform::Task<> Handle() {
    const platform::Hold turn = co_await _gate.Acquire();
    if (IsDestroyed()) co_return;
    if (const auto notification = TakeFirst()) co_await HandleNotificationInternal(notification);
  }

 protected:
  // If true, new notifications are handled at once. If false, only when Handle is called.
  virtual bool HandleFromReactiveNotification() const { return false; }
  virtual platform::Task<> HandleNotificationInternal(platform::Ref<TNotificationType> notification) = 0;

 private:
  void NotificationAdded(const engine::INotification& notification) {
    if (platform::Is<TNotificationType>(notification)) Handle().Forget();
  }

  platform::Ref<TNotificationType> TakeFirst() {
    for (const auto& waiting : _needs->Notifications.Notifications()) {
      if (const auto notification = waiting.template As<TNotificationType>()) {
        _needs->Notifications.RemoveNotification(notification);
        return notification;
      }
    }
    return nullptr;
  }

  platform::Late<Needs> _needs;
  SingleExecutionGate _gate;
  platform::Subscription _additions;
};

}  // namespace client
