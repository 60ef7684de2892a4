#pragma once

#include <cstdint>

#include "platform/async/task.h"

namespace client {

class ScenesController;
enum class ConsecutiveLoginEffectType : std::int32_t;

// Shows what the player has earned by coming on consecutive days. Ends when the popup is closed.
platform::Task<> ShowConsecutiveLoginPopUp(ScenesController& scenes);
// True if one of the streak's bonuses takes effect for the first time, and the player hasn't been told yet.
bool IsConsecutiveLoginEffectDue(ConsecutiveLoginEffectType effect);
// Explains one of the streak's bonuses when it takes effect, unless the player has seen that already.
platform::Task<> ShowConsecutiveLoginEffectIfDue(ScenesController& scenes, ConsecutiveLoginEffectType effect);

}  // namespace client
