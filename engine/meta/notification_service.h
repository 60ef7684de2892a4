// Gathers what rules and services have to tell the player while a request is handled, so that none of them needs to
// know the answer that will carry it. Whoever handles the request opens a scope and closes it; there is one for the
// whole engine. A notification outside a scope is logged and lost. What the server has had to say between requests
// waits in the store, and joins the next scope.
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

  // A scope that is open already stays as it is. Before there is a player, the server's notifications keep waiting.
  void StartNotificationScope(platform::Ptr<Player> player);

  void Add(platform::Ref<INotification> notification) override;
  void AddRange(std::span<const platform::Ref<INotification>> notifications);

  // Appends what was gathered to the notifications of an answer. The answer then holds everything that the player has
  // yet to claim, and the player everything in it that can be claimed.
  void SaveAndCloseScope(Player& player, NotificationList& response);
  void CloseScopeWithoutSaving() { _notifications.reset(); }
  // For a request that is undone: a prize that it had taken from the server's notifications would be undone with it.
  void PutBackServerNotifications();
  // What was taken before now stays taken.
  void BeginRequest() { _consumed.clear(); }

 private:
  std::vector<platform::Ref<INotification>> ConsumeServerNotifications();

  IDebug& _debug;
  IGameDataAccess& _dataAccess;
  std::vector<platform::Ref<INotification>> _consumed;  // by the request at hand
  std::optional<NotificationList> _notifications;       // while a scope is open
};

}  // namespace engine
