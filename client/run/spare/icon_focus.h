#pragma once

#include <vector>

#include "platform/async/task.h"
#include "platform/core/weak.h"

namespace client {

class BaseItem;
struct SlotSpinResult;

// Emphasises some items: their pictures grow a little, and all other symbols of the spin fade by half. With `isFocusIn`
// false it undoes this. At high speeds it does nothing.
platform::Task<> SetIconFocus(bool isFocusIn, platform::Ref<const SlotSpinResult> result,
                              std::vector<platform::Weak<BaseItem>> toSetFocus);

}  // namespace client
