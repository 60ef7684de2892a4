// Calls that a component makes later, in scaled time. They are routines of the component, so they end with it, and
// Stop on the handle cancels them.
#pragma once

#include <functional>

#include "platform/scene/component.h"

namespace client {

platform::RoutineHandle Invoke(platform::Component& component, std::function<void()> action, float time);
platform::RoutineHandle InvokeMethodRepeating(platform::Component& component, std::function<void()> action, float delay,
                                              float repeatTime);

}  // namespace client
