// The benchmarks replace `operator new` with one that counts.
#pragma once

#include <cstdint>

namespace bench {

// How many times the calling thread has allocated memory.
std::int64_t AllocationsOfThisThread();

}  // namespace bench
