#include "client/run/board/room_on_board.h"

#include "client/integration/mirrors/game_data.h"
#include "client/run/board/slot_machine.h"
#include "client/run/special_stages/foes.h"
#include "engine/api/forecast.h"
#include "engine/model/context/context_providers.h"

namespace client {

SymbolCountWarningModel RoomOnBoard::BesideFoes() const {
  SymbolCountWarningModel room = WithoutFoes();
  room.SlotMachineExtraEmptyItems -= _foes.CountInNextSpin();
  if (room.Surplus() < 0)
    room.SlotMachineExtraEmptyItems -= engine::ComersInNextSpin(_contexts.GetGameContext(nullptr, nullptr));
  return room;
}

SymbolCountWarningModel RoomOnBoard::WithoutFoes() const {
  return {_gameData.SymbolCount(), engine::BoardSizeInNextSpin(_contexts.GetGameContext(nullptr, nullptr)),
          _machine.ExtraEmptyItems()};
}

}  // namespace client
