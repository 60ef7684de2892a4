#pragma once

#include <vector>

#include "platform/async/task.h"
#include "platform/core/weak.h"

namespace client {

class BaseItem;
struct SlotSpinResult;

// Draws the eye to some items: their pictures grow a little, and all other symbols of the spin fade by half. Without
// `isFocusIn` it undoes that. At a high speed it does nothing.
platform::Task<> SetIconFocus(bool isFocusIn, platform::Ref<const SlotSpinResult> result,
                              std::vector<platform::Weak<BaseItem>> toSetFocus);

}  // namespace client
