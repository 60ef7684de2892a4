/*
 * Collects the notifications of one request in a scope and moves them into the response when the
 * scope closes. Notifications from the server come out of a backlog, both at the start and at the
 * close. Claimable ones are also kept with the player, and are sent again with each response for
 * as long as they stay there. StartNotificationScope has to come before Add and SaveAndCloseScope,
 * which otherwise just log an error.
 */
#include "engine/meta/notification_service.h"

#include <fmt/format.h>

#include "engine/model/data_access/game_data_access.h"
#include "engine/model/player/player.h"
#include "platform/core/type_name.h"

namespace engine {

using platform::Ref;

namespace {

constexpr std::size_t MaxServerNotificationsAtOnce = 50;

// Returns the claimable notifications in `from` whose ids are not in `in`.
template <class From, class In>
std::vector<Ref<IClaimableNotification>> MissingClaimables(const From& from, const In& in) {
  platform::OrderedSet<platform::Guid> known;
  for (const auto& notification : in) {
    if (const auto claimable = platform::As<IClaimableNotification>(notification)) known.Add(claimable->Id);
  }
  std::vector<Ref<IClaimableNotification>> missing;
  for (const auto& notification : from) {
    const auto claimable = notification.template As<IClaimableNotification>();
    if (claimable && !known.Contains(claimable->Id)) missing.push_back(claimable);
  }
  return missing;
}

}  // namespace

void NotificationService::StartNotificationScope(platform::Ptr<Player> player) {
  // A second start within an open scope does nothing, so what was collected so far is kept.
  if (_notifications) return;
  _notifications.emplace();
  if (!player) return;
  for (const Ref<INotification>& notification : ConsumeServerNotifications()) {
    // Claimable ones go to the player and not into the scope. SaveAndCloseScope takes them from
    // there into the response.
    if (const auto claimable = notification.As<IClaimableNotification>()) {
      player->ClaimableNotifications.push_back(claimable);
      // The server sends a reward only once. It is stored at once, because this request may be refused, or the program
      // may end before the request does.
      _dataAccess.SetPlayerState(Ref<Player>(player.Get()));
    } else {
      _notifications->Add(notification);
    }
  }
}

void NotificationService::Add(Ref<INotification> notification) {
  if (_notifications) {
    _notifications->Add(std::move(notification));
    return;
  }
  const INotification& lost = *notification;
  _debug.Log(fmt::format("Trying to add notification of type {} without starting a scope",
                         platform::ShortTypeName(typeid(lost))),
             DebugMessageType::Error);
}

void NotificationService::AddRange(std::span<const Ref<INotification>> notifications) {
  for (const Ref<INotification>& notification : notifications) Add(notification);
}

void NotificationService::SaveAndCloseScope(Player& player, NotificationList& response) {
  if (!_notifications) {
    _debug.Log("Trying to save notifications without starting a scope", DebugMessageType::Error);
    return;
  }
  response.AddRange(_notifications->Items());
  response.AddRange(ConsumeServerNotifications());
  // The response is completed before the player's list. If the player holds A and the response
  // holds B, the response becomes B, A, and then only B is new to the player.
  response.AddRange(MissingClaimables(player.ClaimableNotifications, response.Items()));
  for (const auto& claimable : MissingClaimables(response.Items(), player.ClaimableNotifications)) {
    player.ClaimableNotifications.push_back(claimable);
  }
  _notifications.reset();
}

void NotificationService::PutBackServerNotifications() {
  // The list is emptied before the loop, so a second call doesn't put the same notifications back
  // again.
  for (const auto& notification : std::exchange(_consumed, {})) _dataAccess.EnqueueNotificationToBacklog(notification);
}

std::vector<Ref<INotification>> NotificationService::ConsumeServerNotifications() {
  std::vector<Ref<INotification>> taken;
  // What exceeds the limit stays in the backlog for the next call. The warning below also appears
  // when exactly 50 were waiting, since the loop ends before it sees that the backlog is empty.
  while (taken.size() < MaxServerNotificationsAtOnce) {
    const Ref<INotification> next = _dataAccess.TryDequeueNotificationFromBacklog();
    if (!next) return taken;
    taken.push_back(next);
    _consumed.push_back(next);
  }
  _debug.Log(fmt::format("ClientServerSyncAgent: Dequeued  notifications reached trash-hold of {}", taken.size()),
             DebugMessageType::Warning);
  return taken;
}

}  // namespace engine
