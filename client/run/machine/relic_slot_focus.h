#pragma once

#include "platform/reactive/subscription.h"

namespace client {

// Highlights the slot into which the next relic will go.
class IRelicSlotFocus {
 public:
  virtual ~IRelicSlotFocus() = default;
  // Returns an empty hold if no such slot is free.
  virtual platform::Hold FocusFirstEmptySlot(bool isHeroRelic) = 0;
};

}  // namespace client
