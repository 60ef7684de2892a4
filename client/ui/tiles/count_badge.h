// The number that a symbol or a relic bears, in a seal of the same colour as on the board.
#pragma once

#include "platform/core/ref.h"

namespace platform {
class Label;
}

namespace client {

struct EntityUIOptionModel;

// It tells how many times the item still has to show. Any other number grows.
bool CountsDown(const EntityUIOptionModel& model);

// A new symbol shows the number with which it comes. Without any, the label's parent, which is its seal, is hidden.
void ShowCountBadge(const platform::Weak<platform::Label>& label, const EntityUIOptionModel& model);

}  // namespace client
