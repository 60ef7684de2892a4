/*
 * Runs delayed and repeated calls through one coroutine, which differs only in whether it gets a
 * repeat time.
 */
#include "client/utils/spare/delayed_calls.h"

#include <optional>

namespace client {
namespace {

platform::Routine CallLater(std::function<void()> action, float delay, std::optional<float> repeatTime) {
  // Without a repeat time, `wait` is empty after the first call, and the loop ends. A delay of 2
  // and a repeat time of 0.5 call at about 2, 2.5 and 3 seconds.
  for (std::optional<float> wait = delay; wait; wait = repeatTime) {
    co_yield platform::WaitForSeconds{*wait};
    action();
  }
}

}  // namespace

platform::RoutineHandle Invoke(platform::Component& component, std::function<void()> action, float time) {
  return component.StartRoutine(CallLater(std::move(action), time, std::nullopt));
}

platform::RoutineHandle InvokeMethodRepeating(platform::Component& component, std::function<void()> action, float delay,
                                              float repeatTime) {
  return component.StartRoutine(CallLater(std::move(action), delay, repeatTime));
}

}  // namespace client
