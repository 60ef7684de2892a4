#pragma once

#include <array>
#include <cstddef>
#include <cstdint>
#include <typeinfo>

#include "platform/scene/component.h"

namespace platform {

// A faster dynamic_cast, for loops over all components in every frame. Most of these casts fail, and a failing cast
// compares the names of all base classes. The result is the same for all components of a class, so it is cached.
template <class T>
T* KindOf(Component& component) {
  struct Answer {
    const std::type_info* Class = nullptr;
    bool IsOne = false;
    std::ptrdiff_t Offset = 0;
  };
  thread_local std::array<Answer, 251> answers;

  const std::type_info* const type = &typeid(component);
  char* const address = reinterpret_cast<char*>(&component);
  Answer& answer = answers[reinterpret_cast<std::uintptr_t>(type) % answers.size()];
  if (answer.Class != type) {
    T* const found = dynamic_cast<T*>(&component);
    answer = {type, found != nullptr, found ? reinterpret_cast<char*>(found) - address : 0};
  }
  return answer.IsOne ? reinterpret_cast<T*>(address + answer.Offset) : nullptr;
}

}  // namespace platform
