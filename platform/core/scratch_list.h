#pragma once

#include <cstddef>
#include <vector>

#include "platform/core/recycled_memory.h"

namespace platform {

template <class T>
struct RecyclingAllocator {
  using value_type = T;

  RecyclingAllocator() = default;
  template <class U>
  RecyclingAllocator(RecyclingAllocator<U>) {}

  T* allocate(std::size_t count) { return static_cast<T*>(AllocateRecycled(count * sizeof(T))); }
  void deallocate(T* memory, std::size_t count) noexcept { FreeRecycled(memory, count * sizeof(T)); }

  friend bool operator==(RecyclingAllocator, RecyclingAllocator) { return true; }
};

// A short list that is used only during a call or a spin. It uses recycled memory, so it is fast. Unlike a list that is
// kept for reuse, it is also safe in functions that call themselves.
template <class T>
using ScratchList = std::vector<T, RecyclingAllocator<T>>;

}  // namespace platform
