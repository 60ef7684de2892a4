// Lets a component call functions later, in scaled time. The calls are routines of the component, so they end with it.
// Stop on the handle cancels a call.
#pragma once

#include <functional>

#include "platform/scene/component.h"

namespace client {

platform::RoutineHandle Invoke(platform::Component& component, std::function<void()> action, float time);
platform::RoutineHandle InvokeMethodRepeating(platform::Component& component, std::function<void()> action, float delay,
                                              float repeatTime);

}  // namespace client
