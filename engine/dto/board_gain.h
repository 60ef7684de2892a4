#pragma once

#include <cstdint>

namespace engine {

struct BoardDTO;

// Returns what a spin has earned, according to the board after it. The balance in the answer doesn't show this if the
// next stage has already started.
std::int64_t GainOf(const BoardDTO& board);

}  // namespace engine
