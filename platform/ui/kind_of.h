#pragma once

#include <array>
#include <cstddef>
#include <cstdint>
#include <typeinfo>

#include "platform/scene/component.h"

namespace platform {

// dynamic_cast for walks that ask it of every component in every frame. Most answers are no, and a no compares the
// names of all of a class's bases; but the answer is the same for all components of a class, so it is remembered.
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
