// Copies described values so that changes to one don't affect the other. All objects inside the value are copied,
// except those that it refers to as constant.
#pragma once

#include "platform/core/description.h"

namespace platform {

void DeepCopy(const Type& type, const void* from, void* to);

template <class T>
T DeepCopy(const T& value) {
  T copy{};
  DeepCopy(TypeOf<T>(), &value, &copy);
  return copy;
}

}  // namespace platform
