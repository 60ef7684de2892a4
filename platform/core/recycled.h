#pragma once

#include "platform/core/recycled_memory.h"

namespace platform {

// A base for classes of small objects that come and go by the hundred.
struct Recycled {
  static void* operator new(std::size_t size) { return AllocateRecycled(size); }
  static void operator delete(void* memory, std::size_t size) noexcept { FreeRecycled(memory, size); }
};

}  // namespace platform
