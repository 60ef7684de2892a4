// A request in a run on its way to its handler. It is the context in which the handler works, and unlike other contexts
// it keeps run and player alive, since a handler may wait.
#pragma once

#include <utility>

#include "engine/contracts/context.h"
#include "engine/model/events/event_container.h"

namespace engine {

class ICommand : public IGameContext {
 protected:
  ICommand(IGameContainer& container, platform::Ref<engine::Game> game, platform::Ref<engine::Player> player)
      : IGameContext(container, game, player, &_ownEvents),
        _keptGame(std::move(game)),
        _keptPlayer(std::move(player)) {}

 private:
  platform::Ref<engine::Game> _keptGame;
  platform::Ref<engine::Player> _keptPlayer;
  EventContainer _ownEvents;
};

template <class TRequest>
class GameCommand final : public ICommand {
 public:
  // The run is absent when the player is in none.
  GameCommand(TRequest request, IGameContainer& container, platform::Ref<engine::Game> game,
              platform::Ref<engine::Player> player)
      : ICommand(container, std::move(game), std::move(player)), Request(std::move(request)) {}

  TRequest Request;
};

}  // namespace engine
