#include "bench/allocations.h"

#include <algorithm>
#include <cstdlib>
#include <new>

namespace {

thread_local constinit std::int64_t allocations = 0;

}  // namespace

std::int64_t bench::AllocationsOfThisThread() { return allocations; }

// The other forms of `operator new` (for arrays, with a size, without exceptions) call this one.
void* operator new(std::size_t size) {
  ++allocations;
  if (void* const memory = std::malloc(std::max<std::size_t>(size, 1))) return memory;
  throw std::bad_alloc();
}

void operator delete(void* memory) noexcept { std::free(memory); }
