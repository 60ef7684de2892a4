// The contexts from which a request starts. Where no player is given, it is the stored one.
#pragma once

#include "engine/model/context/game_context.h"

namespace engine {

class IGameDataAccess;

// What they are about is the store's, and is lent for as long as the store keeps it.
class GameContextProvider {
 public:
  GameContextProvider(IGameContainer& container, IGameDataAccess& dataAccess)
      : _container(container), _dataAccess(dataAccess) {}

  // Of the run that the player was in last; without a run when that is not stored.
  GameContext GetGameContext(platform::Ptr<Player> player, platform::Ptr<EventContainer> events) const;
  GameContext GetGameContext(platform::Ptr<Game> game, platform::Ptr<Player> player,
                             platform::Ptr<EventContainer> events) const;

 private:
  IGameContainer& _container;
  IGameDataAccess& _dataAccess;
};

class ContextProvider {
 public:
  ContextProvider(IGameContainer& container, IGameDataAccess& dataAccess)
      : _container(container), _dataAccess(dataAccess) {}

  OutOfGameContext GetContext(platform::Ptr<Player> player,
                              platform::Ptr<OutOfGameContext::NotificationList> notifications) const;

 private:
  IGameContainer& _container;
  IGameDataAccess& _dataAccess;
};

}  // namespace engine
