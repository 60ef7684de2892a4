#pragma once

#include <cstdint>

namespace engine {

struct BoardDTO;

// What a spin has earned, by the board after it. Its answer has no balance to tell that by when the next stage has
// begun.
std::int64_t GainOf(const BoardDTO& board);

}  // namespace engine
