#pragma once

#include <cstdint>

#include "platform/async/task.h"

namespace client {

class ScenesController;
enum class ConsecutiveLoginEffectType : std::int32_t;

// What the player's streak of days has earned. Ends when they have closed it.
platform::Task<> ShowConsecutiveLoginPopUp(ScenesController& scenes);
// Whether the player has yet to be shown that one of the streak's bonuses takes effect.
bool IsConsecutiveLoginEffectDue(ConsecutiveLoginEffectType effect);
// Points out one of the streak's bonuses as it takes effect, unless the player has seen it.
platform::Task<> ShowConsecutiveLoginEffectIfDue(ScenesController& scenes, ConsecutiveLoginEffectType effect);

}  // namespace client
