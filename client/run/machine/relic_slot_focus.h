#pragma once

#include "platform/reactive/subscription.h"

namespace client {

// Points at the slot that the coming relic will fill.
class IRelicSlotFocus {
 public:
  virtual ~IRelicSlotFocus() = default;
  // Empty if no such slot is free.
  virtual platform::Hold FocusFirstEmptySlot(bool isHeroRelic) = 0;
};

}  // namespace client
