#pragma once

#include <cstddef>

namespace platform {

// Memory for the pixels of a surface, all zero. Each new page from the system takes as long as drawing a thousand
// pixels, and a popup that unrolls needs megabytes in every frame. So freed memory is kept for later surfaces, up to a
// limit. Both functions can be called on any thread. The first one throws std::bad_alloc.
void* TakePixelMemory(std::size_t size);
void GiveBackPixelMemory(void* memory) noexcept;

// Whether fewer than two surfaces of this size could be made from spare memory, though there is room for more of it. A
// page that opens often needs two, for its backdrop and for its rays.
bool IsShortOfPixelMemory(std::size_t size);
// Fetches spare memory for another surface of this size. Can be called on any thread.
void FetchSparePixelMemory(std::size_t size);

}  // namespace platform
