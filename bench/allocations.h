// The benchmarks replace `operator new` with one that counts.
#pragma once

#include <cstdint>

namespace bench {

// How often the calling thread has asked the heap for memory.
std::int64_t AllocationsOfThisThread();

}  // namespace bench
