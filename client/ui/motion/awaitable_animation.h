#pragma once

#include <string>
#include <vector>

#include "client/utils/animation/skippable_state.h"
#include "platform/motion/animator.h"

namespace client {

namespace detail {
platform::Task<> AwaitOnlyState(std::vector<platform::Ref<SkippableStateBase>> states, std::string enumeration,
                                std::string value, std::string owner, platform::CancellationToken token);
}

// Waits until the animator's state with that mark ends, or until the token skips it. Never fails: if the animator
// doesn't have exactly one such state, reports that and doesn't wait.
template <platform::NamedEnumeration T>
platform::Task<> GetAwaitableSkippableState(platform::Animator& animator, T type,
                                            platform::CancellationToken token = {}) {
  std::vector<platform::Ref<SkippableStateBase>> states;
  for (const auto& state : animator.GetBehaviours<SkippableAnimationState<T>>()) {
    if (state->AnimationType() == type) states.push_back(state);
  }
  return detail::AwaitOnlyState(std::move(states), platform::ShortTypeName(typeid(T)), platform::ToString(type),
                                animator.GetNode().Name(), std::move(token));
}

}  // namespace client
