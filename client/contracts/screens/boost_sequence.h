// Moves a symbol to the middle of the screen, gives it a booster there, and moves it back.
#pragma once

#include "platform/async/task.h"
#include "platform/core/guid.h"
#include "platform/drawing/geometry.h"

namespace client {

class ScenesController;

struct BoostSymbolModel {
  platform::Guid SymbolId;
  platform::Guid BoosterId;
  bool IsUpgraded = false;
  bool IsFromInventory = false;  // the symbol comes out of the satchel and returns into it
  platform::Vector2 StartingScreenPosition;
};

platform::Task<> ShowBoostSymbolOnGameBoard(ScenesController& scenes, BoostSymbolModel model);

}  // namespace client
