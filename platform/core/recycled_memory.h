// Memory for small objects that come and go by the hundred. Every thread keeps what it frees for its next objects,
// which takes neither a lock nor a search. Memory may be freed by another thread than the one that asked for it; a
// thread keeps a limited amount, and gives it back when it ends.
//
// Sanitizers have to see memory come and go, so under them nothing is recycled.
#pragma once

#include <cstddef>

namespace platform {

void* AllocateRecycled(std::size_t size);
// `size` is the one that was asked for.
void FreeRecycled(void* memory, std::size_t size) noexcept;

namespace detail {

// What those two do without sanitizers.
void* TakeBlock(std::size_t size);
void KeepBlock(void* memory, std::size_t size) noexcept;

}  // namespace detail

}  // namespace platform
