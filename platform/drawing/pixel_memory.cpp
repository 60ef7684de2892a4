#include "platform/drawing/pixel_memory.h"

#include <sys/mman.h>

#include <cstdlib>
#include <cstring>
#include <map>
#include <mutex>
#include <new>

namespace platform {
namespace {

constexpr std::size_t LargePage = 2 << 20;
// With sanitizers nothing is reused, because they must see each allocation.
#if __has_feature(address_sanitizer)
constexpr std::size_t MostSpare = 0;
#else
constexpr std::size_t MostSpare = 32 << 20;
#endif

// Stored in memory before the pixels.
struct alignas(std::max_align_t) Block {
  std::size_t Room;
};

struct SpareBlocks {
  std::mutex Mutex;
  std::multimap<std::size_t, Block*> ByRoom;
  std::size_t Size = 0;
};

// Never destroyed, because surfaces may be freed at the very end of the program.
SpareBlocks& Spare() {
  static SpareBlocks& spare = *new SpareBlocks;
  return spare;
}

Block* TakeSpare(std::size_t size) {
  SpareBlocks& spare = Spare();
  const std::lock_guard lock(spare.Mutex);
  const auto smallest = spare.ByRoom.lower_bound(size);
  if (smallest == spare.ByRoom.end() || smallest->first > 2 * size) return nullptr;
  Block* const block = smallest->second;
  spare.ByRoom.erase(smallest);
  spare.Size -= block->Room;
  return block;
}

// Returns memory that is all zero. New memory from the system is zero already, so it is not cleared again.
Block* NewBlock(std::size_t size) {
  std::size_t whole = sizeof(Block) + size;
  void* memory;
  if (whole < LargePage) {
    memory = std::calloc(1, whole);
  } else {
    whole = (whole + LargePage - 1) / LargePage * LargePage;
    memory = std::aligned_alloc(LargePage, whole);
    if (memory) {
      madvise(memory, whole, MADV_HUGEPAGE);
      std::memset(memory, 0, whole);
    }
  }
  if (!memory) throw std::bad_alloc();
  return new (memory) Block{whole - sizeof(Block)};
}

}  // namespace

void* TakePixelMemory(std::size_t size) {
  if (Block* const spare = TakeSpare(size)) return std::memset(spare + 1, 0, size);
  return NewBlock(size) + 1;
}

void GiveBackPixelMemory(void* memory) noexcept {
  Block* const block = static_cast<Block*>(memory) - 1;
  SpareBlocks& spare = Spare();
  const std::lock_guard lock(spare.Mutex);
  if (spare.Size + block->Room > MostSpare) return std::free(block);
  spare.ByRoom.emplace(block->Room, block);
  spare.Size += block->Room;
}

bool IsShortOfPixelMemory(std::size_t size) {
  SpareBlocks& spare = Spare();
  const std::lock_guard lock(spare.Mutex);
  const auto fitting = std::distance(spare.ByRoom.lower_bound(size), spare.ByRoom.upper_bound(2 * size));
  return fitting < 2 && spare.Size + size + LargePage <= MostSpare;
}

void FetchSparePixelMemory(std::size_t size) { GiveBackPixelMemory(NewBlock(size) + 1); }

}  // namespace platform
