// Whether the next spin has a cell for each of the player's symbols. Foes take some of them, for as long as they stay.
#pragma once

#include "client/ui/information/symbol_count_warning.h"

namespace engine {
class GameContextProvider;
}

namespace client {

class Foes;
class GameDataController;
class SlotMachine;

class RoomOnBoard {
 public:
  RoomOnBoard(const GameDataController& gameData, const SlotMachine& machine, const Foes& foes,
              const engine::GameContextProvider& contexts)
      : _gameData(gameData), _machine(machine), _foes(foes), _contexts(contexts) {}

  SymbolCountWarningModel BesideFoes() const;
  // Some have none also once the foes have left: with one symbol less, the others come more often.
  bool IsCrowded() const { return WithoutFoes().Surplus() > 0; }

 private:
  SymbolCountWarningModel WithoutFoes() const;

  const GameDataController& _gameData;
  const SlotMachine& _machine;
  const Foes& _foes;
  const engine::GameContextProvider& _contexts;
};

}  // namespace client
