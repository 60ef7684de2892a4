// Gathers what rules and services have to tell the player while a request is handled, so that none of them needs to
// know the answer that will carry it. Whoever handles the request opens a scope and closes it; there is one for the
// whole engine. A notification outside a scope is logged and lost.
#pragma once

#include <optional>

#include "engine/contracts/notifications.h"
#include "engine/foundations/debug.h"
#include "engine/model/notifications/notification.h"
#include "engine/model/primitives/append_only_list.h"

namespace engine {

class Player;

class NotificationService final : public INotificationService {
 public:
  using NotificationList = AppendOnlyList<platform::Ref<INotification>>;

  explicit NotificationService(IDebug& debug) : _debug(debug) {}

  // A scope that is open already stays as it is.
  void StartNotificationScope();

  void Add(platform::Ref<INotification> notification) override;

  // Appends what was gathered to the notifications of an answer. The answer then holds everything that the player has
  // yet to claim, and the player everything in it that can be claimed.
  void SaveAndCloseScope(Player& player, NotificationList& response);
  void CloseScopeWithoutSaving() { _notifications.reset(); }

 private:
  IDebug& _debug;
  std::optional<NotificationList> _notifications;  // while a scope is open
};

}  // namespace engine
