/*
 * Sorts incoming notifications into three containers that handlers watch. An engine answer is
 * split into claimable notifications, stored under their ids, and plain ones, stored in a list,
 * and then announced with a single event. The client's immediate notifications have their own list
 * and don't raise that event.
 */
#include "client/integration/mirrors/notifications.h"

#include <string>
#include <typeinfo>

#include "platform/core/log.h"
#include "platform/core/type_name.h"

namespace client {
namespace {

void LogNotification(const char* operation, const platform::Object& notification) {
  platform::Log::Info(std::string("TournamentInfo ") + operation + platform::ShortTypeName(typeid(notification)));
}

}  // namespace

void EngineNotificationsContainer::AddNotifications(
    const std::vector<platform::Ref<engine::INotification>>& notifications) {
  // An answer without notifications must not raise the event at the end.
  if (notifications.empty()) return;
  for (const auto& notification : notifications) LogNotification("AddNotifications notification", *notification);
  // The loops run over the caller's vector, not over the containers, so a handler may remove its
  // notification while Add or Set is still announcing it. For claimable A, plain B and claimable
  // C, the order is B, A, C.
  for (const auto& notification : notifications) {
    if (!platform::Is<engine::IClaimableNotification>(notification)) _notifications.Add(notification);
  }
  for (const auto& notification : notifications) {
    if (const auto claimable = notification.As<engine::IClaimableNotification>()) {
      _claimableNotifications.Set(claimable->Id, claimable);
    }
  }
  _onNotificationsAdded.OnNext();
}

void EngineNotificationsContainer::AddImmediateNotification(platform::Ref<IImmediateNotification> notification) {
  LogNotification("AddImmediateNotification", *notification);
  _immediateNotifications.Add(std::move(notification));
}

void EngineNotificationsContainer::RemoveNotification(platform::Ref<engine::INotification> notification) {
  LogNotification("RemoveNotification", *notification);
  // Looks only in the plain list. A claimable notification has to be removed by its id.
  _notifications.Remove(notification);
}

void EngineNotificationsContainer::RemoveNotification(platform::Guid id) {
  platform::Log::Info("TournamentInfo RemoveNotification" + id.ToString());
  _claimableNotifications.Remove(id);
}

void EngineNotificationsContainer::RemoveImmediateNotification(platform::Ref<IImmediateNotification> notification) {
  LogNotification("RemoveImmediateNotification", *notification);
  _immediateNotifications.Remove(notification);
}

void EngineNotificationsContainer::Clear() {
  _notifications.Clear();
  _claimableNotifications.Clear();
  _immediateNotifications.Clear();
}

}  // namespace client
