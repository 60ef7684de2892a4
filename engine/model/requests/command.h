// A request in a run while it is handled. It is also the context for the handler. Unlike other contexts, it keeps the
// run and the player alive.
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

  // Call it when the run has ended. The run is then neither continued nor stored.
  void DropGame() { _game = nullptr; }

  // The input state that was answered stays in the queue, even if the request succeeds.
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
  // The run is absent if the player is in none.
  GameCommand(TRequest request, IGameContainer& container, platform::Ref<engine::Game> game,
              platform::Ref<engine::Player> player, EventContainer& events)
      : ICommand(container, std::move(game), std::move(player), events), Request(std::move(request)) {}

  const TRequest Request;
};

}  // namespace engine
