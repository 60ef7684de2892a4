// Requests change the player and the runs in place, and some store them midway. This is what they were when a request
// began, so that one which throws leaves nothing half done for the next to save.
#pragma once

#include <string_view>
#include <vector>

#include "platform/core/ref.h"

namespace engine {

class Game;
class IGameContainer;
class Player;

class Transaction {
 public:
  // Also keeps all of them alive, whatever the request deletes from the store.
  explicit Transaction(IGameContainer& container);
  ~Transaction();

  // While the exception is being handled: logs it behind those words, drops the request's notifications, and stores the
  // same objects as they were.
  void Abort(std::string_view words);

 private:
  template <class T>
  struct Kept {
    platform::Ref<T> Object;
    platform::Ref<T> AsItWas;
  };

  void RollBack();

  IGameContainer& _container;
  Kept<Player> _player;
  std::vector<Kept<Game>> _runs;
};

}  // namespace engine
