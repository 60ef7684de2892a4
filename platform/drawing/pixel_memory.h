#pragma once

#include <cstddef>

namespace platform {

// Memory for the pixels of a surface, all zero. Each page that the system hands out anew costs as much as drawing a
// thousand pixels, and a popup that unrolls needs megabytes in every frame; so what is freed is kept for the next
// surfaces, up to a limit. Any thread may call these. Throws std::bad_alloc.
void* TakePixelMemory(std::size_t size);
void GiveBackPixelMemory(void* memory) noexcept;

}  // namespace platform
