// Whether the next spin has a cell for each of the player's symbols. Some are taken by others: by foes, for as long as
// they stay, and by what comes by itself.
#pragma once

#include "client/ui/information/symbol_count_warning.h"

namespace engine {
class GameContextProvider;
}

namespace client {

class GameDataController;
class SlotMachine;

class RoomOnBoard {
 public:
  RoomOnBoard(const GameDataController& gameData, const SlotMachine& machine,
              const engine::GameContextProvider& contexts)
      : _gameData(gameData), _machine(machine), _contexts(contexts) {}

  SymbolCountWarningModel BesideOthers() const;
  // Some have none also once the foes have left: with one symbol less, the others come more often.
  bool IsCrowded() const { return WithoutOthers().Surplus() > 0; }

 private:
  SymbolCountWarningModel WithoutOthers() const;

  const GameDataController& _gameData;
  const SlotMachine& _machine;
  const engine::GameContextProvider& _contexts;
};

}  // namespace client
