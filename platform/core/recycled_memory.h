// Memory for small objects that are created and destroyed by the hundred. Each thread keeps freed memory for its next
// objects, so that this needs no lock and no search. Memory can be freed on another thread than the one that has
// allocated it. A thread keeps only a limited amount, and returns it when it ends.
//
// With sanitizers nothing is recycled, because they must see each allocation.
#pragma once

#include <cstddef>

namespace platform {

void* AllocateRecycled(std::size_t size);
// `size` must be the size that was allocated.
void FreeRecycled(void* memory, std::size_t size) noexcept;

namespace detail {

// The functions above without the check for sanitizers.
void* TakeBlock(std::size_t size);
void KeepBlock(void* memory, std::size_t size) noexcept;

}  // namespace detail

}  // namespace platform
