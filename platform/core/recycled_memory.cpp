#include "platform/core/recycled_memory.h"

#include <cstdint>
#include <iterator>
#include <new>
#include <utility>

namespace platform {

namespace {

constexpr std::size_t Step = 16;
constexpr std::size_t MaxSize = 4096;  // larger blocks are returned to the system
constexpr std::uint32_t MaxBlocksOfOneSize = 256;

// Each block has separate cache lines, because a thread that writes next to data which others read slows those down.
// Without this, eight threads that simulated spins took 50% longer for each spin.
constexpr std::size_t Apart = 64;

struct Block {
  Block* Next;
};

void* NewBlock(std::size_t size) { return ::operator new((size + Apart - 1) / Apart * Apart, std::align_val_t(Apart)); }
void DeleteBlock(void* block) noexcept { ::operator delete(block, std::align_val_t(Apart)); }

// Has no destructor, so that it can be used until the thread has ended completely.
struct Store {
  Block* First[MaxSize / Step];
  std::uint32_t Count[MaxSize / Step];
  std::uint32_t Limit;  // 0 until the first block is freed, and again when the thread ends
  bool IsPrepared;
};

thread_local constinit Store store{};

struct Emptying {
  ~Emptying() {
    store.Limit = 0;
    for (Block*& first : store.First) {
      while (first) DeleteBlock(std::exchange(first, first->Next));
    }
  }
};

// A separate function, so that the usual case stays fast.
[[gnu::noinline]] void Prepare() {
  thread_local const Emptying atThreadEnd;
  static_cast<void>(atThreadEnd);
  store.Limit = MaxBlocksOfOneSize;
  store.IsPrepared = true;
}

}  // namespace

#if __has_feature(address_sanitizer) || __has_feature(thread_sanitizer)
void* AllocateRecycled(std::size_t size) { return ::operator new(size); }
void FreeRecycled(void* memory, std::size_t) noexcept { ::operator delete(memory); }
#else
void* AllocateRecycled(std::size_t size) { return detail::TakeBlock(size); }
void FreeRecycled(void* memory, std::size_t size) noexcept { detail::KeepBlock(memory, size); }
#endif

void* detail::TakeBlock(std::size_t size) {
  const std::size_t kind = (size - 1) / Step;
  if (kind >= std::size(store.First)) return ::operator new(size);
  Block* const block = store.First[kind];
  if (!block) return NewBlock((kind + 1) * Step);
  store.First[kind] = block->Next;
  --store.Count[kind];
  return block;
}

void detail::KeepBlock(void* memory, std::size_t size) noexcept {
  const std::size_t kind = (size - 1) / Step;
  if (!store.IsPrepared) Prepare();
  if (kind >= std::size(store.First)) return ::operator delete(memory);
  if (store.Count[kind] >= store.Limit) return DeleteBlock(memory);
  store.First[kind] = new (memory) Block{store.First[kind]};
  ++store.Count[kind];
}

}  // namespace platform

// Called by the address sanitizer. Eight stack frames are enough to find an allocation. The default of thirty takes a
// sixth of the time of the game's tests.
extern "C" const char* __asan_default_options() { return "malloc_context_size=8"; }
