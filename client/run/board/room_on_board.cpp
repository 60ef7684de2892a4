/*
 * Builds the model of the next spin's room from the symbol count, the forecast board size and the
 * machine's extra empty items, with or without what others take.
 */
#include "client/run/board/room_on_board.h"

#include "client/integration/mirrors/game_data.h"
#include "client/run/board/slot_machine.h"
#include "engine/api/forecast.h"
#include "engine/model/context/context_providers.h"

namespace client {

SymbolCountWarningModel RoomOnBoard::BesideOthers() const {
  SymbolCountWarningModel room = WithoutOthers();
  const std::int32_t left = engine::FreeCellsInNextSpin(_contexts.GetGameContext(nullptr, nullptr));
  // Surplus is evaluated with the old number of extra items, before the sum is added to it.
  room.SlotMachineExtraEmptyItems += room.Surplus() + left;
  return room;
}

SymbolCountWarningModel RoomOnBoard::WithoutOthers() const {
  return {_gameData.SymbolCount(), engine::BoardSizeInNextSpin(_contexts.GetGameContext(nullptr, nullptr)),
          _machine.ExtraEmptyItems()};
}

}  // namespace client
