// Collects the notifications for the player while a request is handled, so that rules and services don't need to know
// the answer. The code that handles the request opens a scope and closes it again. The whole engine shares one scope. A
// notification outside a scope is logged and lost. Notifications that the server sends between requests are stored, and
// added to the next scope.
#pragma once

#include <optional>
#include <span>

#include "engine/contracts/notifications.h"
#include "engine/foundations/debug.h"
#include "engine/model/notifications/notification.h"
#include "engine/model/primitives/append_only_list.h"

namespace engine {

class IGameDataAccess;
class Player;

class NotificationService final : public INotificationService {
 public:
  using NotificationList = AppendOnlyList<platform::Ref<INotification>>;

  NotificationService(IDebug& debug, IGameDataAccess& dataAccess) : _debug(debug), _dataAccess(dataAccess) {}

  // Does nothing if a scope is already open. While there is no player, the server's notifications keep waiting.
  void StartNotificationScope(platform::Ptr<Player> player);

  void Add(platform::Ref<INotification> notification) override;
  void AddRange(std::span<const platform::Ref<INotification>> notifications);

  // Appends the collected notifications to those of an answer. After that, the answer contains all of the player's
  // unclaimed notifications, and the player's save contains all claimable ones in the answer.
  void SaveAndCloseScope(Player& player, NotificationList& response);
  void CloseScopeWithoutSaving() { _notifications.reset(); }
  // For a request that is undone. Without this, a reward that came from the server during the request would be lost.
  void PutBackServerNotifications();
  // Notifications that were taken before this can no longer be put back.
  void BeginRequest() { _consumed.clear(); }

 private:
  std::vector<platform::Ref<INotification>> ConsumeServerNotifications();

  IDebug& _debug;
  IGameDataAccess& _dataAccess;
  std::vector<platform::Ref<INotification>> _consumed;  // taken during the current request
  std::optional<NotificationList> _notifications;       // while a scope is open
};

}  // namespace engine
