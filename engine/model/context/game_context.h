// The contexts of requests. Contexts of spins come from a pool (see spin_context.h).
#pragma once

#include "engine/contracts/context.h"
#include "engine/model/primitives/append_only_list.h"

namespace engine {

class GameSignalController;
class INotification;

class GameContext final : public IGameContext {
 public:
  GameContext(IGameContainer& container, platform::Ptr<engine::Game> game, platform::Ptr<engine::Player> player,
              platform::Ptr<EventContainer> events)
      : IGameContext(container, game, player, events) {}
};

// The context of a request outside a run.
class OutOfGameContext final : public IContext {
 public:
  using NotificationList = AppendOnlyList<platform::Ref<INotification>>;

  // Creates a new list if it gets none.
  OutOfGameContext(IGameContainer& container, platform::Ptr<engine::Player> player, GameSignalController& signals,
                   platform::Ptr<NotificationList> notifications)
      : IContext(container, player), _signals(signals), _notifications(notifications ? *notifications : _own) {}

  GameSignalController& Signals() const { return _signals; }
  // What the player will be told with the answer.
  NotificationList& Notifications() const { return _notifications; }

 private:
  GameSignalController& _signals;
  NotificationList _own;
  NotificationList& _notifications;
};

}  // namespace engine
