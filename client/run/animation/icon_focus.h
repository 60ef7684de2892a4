#pragma once

#include <vector>

#include "platform/core/weak.h"

namespace client {

class SlotItem;
class SlotMachine;

// Draws the eye to some symbols: their pictures grow, and all others on the board fade, with their marks. At a high
// speed it does nothing.
void FocusOn(const SlotMachine& board, const std::vector<platform::Weak<SlotItem>>& symbols);
void EndFocus(const SlotMachine& board);

}  // namespace client
