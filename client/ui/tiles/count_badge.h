// The counter of a symbol or relic on a tile, with the same colours as on the board.
#pragma once

#include "platform/core/ref.h"

namespace platform {
class Label;
}

namespace client {

struct EntityUIOptionModel;

// Whether the counter counts down the item's remaining uses. All other counters rise.
bool CountsDown(const EntityUIOptionModel& model);

// Only items of the run have a counter. Without one, the label's parent, which is the badge, is hidden.
void ShowCountBadge(const platform::Weak<platform::Label>& label, const EntityUIOptionModel& model);

}  // namespace client
