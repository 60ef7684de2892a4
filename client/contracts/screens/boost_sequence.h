// One symbol leaves its place, is given a booster in the middle of the screen, and goes back.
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
  bool IsFromInventory = false;  // it grows out of the bag, and vanishes into it
  platform::Vector2 StartingScreenPosition;
};

platform::Task<> ShowBoostSymbolOnGameBoard(ScenesController& scenes, BoostSymbolModel model);

}  // namespace client
