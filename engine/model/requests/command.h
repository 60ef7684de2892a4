// A request in a run on its way through its handler. It is the context in which the handler works, and unlike other
// contexts it keeps run and player alive.
#pragma once

#include <utility>

#include "engine/contracts/context.h"

namespace engine {

class ICommand : public IGameContext {
 public:
  template <class Service>
  Service& Get() const {
    return Container().GetInstance<Service>();
  }

  // The run is over: nothing moves it on or stores it after this.
  void DropGame() { _game = nullptr; }

  // The state that was answered goes on waiting, whatever the result.
  void KeepInputState() { _isInputStateKept = true; }
  bool IsInputStateKept() const { return _isInputStateKept; }

 protected:
  ICommand(IGameContainer& container, platform::Ref<engine::Game> game, platform::Ref<engine::Player> player,
           EventContainer& events)
      : IGameContext(container, game, player, events), _keptGame(std::move(game)), _keptPlayer(std::move(player)) {}

 private:
  platform::Ref<engine::Game> _keptGame;
  platform::Ref<engine::Player> _keptPlayer;
  bool _isInputStateKept = false;
};

template <class TRequest>
class GameCommand final : public ICommand {
 public:
  // The run is absent when the player is in none.
  GameCommand(TRequest request, IGameContainer& container, platform::Ref<engine::Game> game,
              platform::Ref<engine::Player> player, EventContainer& events)
      : ICommand(container, std::move(game), std::move(player), events), Request(std::move(request)) {}

  const TRequest Request;
};

}  // namespace engine
