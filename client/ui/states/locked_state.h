/*
 * Drives an animator with two states, whose numbers follow their order here: SetState passes 0 for
 * Unlocked and 1 for Locked.
 */
#pragma once

#include "client/ui/states/state_animator.h"

namespace client {

enum class GenericLockedUnlockedStateAnimatorType : std::int32_t { Unlocked, Locked };
constexpr auto ValuesOf(GenericLockedUnlockedStateAnimatorType) {
  using enum GenericLockedUnlockedStateAnimatorType;
  return platform::Enumeration<Unlocked, Locked>;
}

class GenericLockedUnlockedStateAnimator final : public StateAnimator<GenericLockedUnlockedStateAnimatorType> {};

}  // namespace client
