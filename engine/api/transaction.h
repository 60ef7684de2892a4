// Undoes a request that throws. Requests change the player and the runs directly, and some store them before the end.
// So this class copies them when a request starts, and restores them after an exception. It also knows the grants that
// GameApi::Once has named for the request.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "platform/core/ref.h"

namespace engine {

class Game;
class IGameContainer;
class Player;

struct GrantsOfNextRequest {
  std::vector<std::string> Names;
};

class Transaction {
 public:
  // Also keeps the player and the runs alive, even if the request deletes them from the store.
  explicit Transaction(IGameContainer& container);
  ~Transaction();

  // True if the player's save has one of the grants already. The request must then change nothing.
  bool IsRepeated() const;
  // Adds the grants to the player's save. To be called when the request has succeeded.
  void RememberGrants();

  // Must be called from a catch block. Logs the exception after these words, drops the request's notifications,
  // restores the player and the runs, and stores them.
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
  std::vector<std::string> _grants;
};

}  // namespace engine
