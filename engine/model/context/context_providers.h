// The contexts with which requests start. If no player is given, the stored one is used.
#pragma once

#include "engine/model/context/game_context.h"

namespace engine {

class IGameDataAccess;

// The contexts refer to the stored objects, which live as long as they are stored.
class GameContextProvider {
 public:
  GameContextProvider(IGameContainer& container, IGameDataAccess& dataAccess)
      : _container(container), _dataAccess(dataAccess) {}

  // The context of the run that the player was in last. It has no run if that one is not stored.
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
