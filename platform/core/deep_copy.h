// Copies of described values that share nothing which either side could change: every object within reach is copied,
// except what is only held as constant.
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
