#pragma once

#include "platform/core/recycled_memory.h"

namespace platform {

// The base of classes whose small objects are created and destroyed by the hundred.
struct Recycled {
  static void* operator new(std::size_t size) { return AllocateRecycled(size); }
  static void operator delete(void* memory, std::size_t size) noexcept { FreeRecycled(memory, size); }
};

}  // namespace platform
