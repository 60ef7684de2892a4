#include "platform/core/recycled_memory.h"

#include <array>
#include <cstdint>
#include <cstring>
#include <thread>

namespace platform {

namespace {

// Blocks that are in use at the same time; each is filled to its end with a number of its own.
class Blocks {
 public:
  explicit Blocks(std::size_t count) : _memory(count) {
    for (std::size_t i = 0; i < count; ++i) {
      _memory[i] = detail::TakeBlock(SizeOf(i));
      std::memset(_memory[i], static_cast<int>(i % 251), SizeOf(i));
    }
  }
  bool AreUntouched() const {
    for (std::size_t i = 0; i < _memory.size(); ++i) {
      const auto* const bytes = static_cast<const unsigned char*>(_memory[i]);
      if (!std::all_of(bytes, bytes + SizeOf(i), [&](unsigned char byte) { return byte == i % 251; })) return false;
    }
    return true;
  }
  void Free() {
    for (std::size_t i = 0; i < _memory.size(); ++i) detail::KeepBlock(_memory[i], SizeOf(i));
  }

 private:
  static std::size_t SizeOf(std::size_t index) { return 1 + index % 530; }

  std::vector<void*> _memory;
};

TEST(RecycledMemory, GivesEachBlockToOneUserAtATime) {
  // These are more blocks than a thread keeps, and another thread frees them. When that thread ends, it must free the
  // blocks that it has kept, or the leak checker finds them.
  for (int round = 0; round < 3; ++round) {
    Blocks blocks(30'000);
    Blocks others(2'000);
    EXPECT_TRUE(blocks.AreUntouched());
    std::thread([&] {
      blocks.Free();
      Blocks again(3'000);
      EXPECT_TRUE(again.AreUntouched());
      again.Free();
    }).join();
    EXPECT_TRUE(others.AreUntouched());
    others.Free();
  }
}

// If two blocks shared a cache line, threads that write to their own blocks would slow each other down. Only a
// benchmark would show that.
TEST(RecycledMemory, LetsNoTwoBlocksShareACacheLine) {
  for (const std::size_t size : {24, 100}) {
    std::array<void*, 10> blocks;
    for (void*& block : blocks) {
      block = detail::TakeBlock(size);
      EXPECT_EQ(reinterpret_cast<std::uintptr_t>(block) % 64, 0);
    }
    for (void* const block : blocks) detail::KeepBlock(block, size);
  }
}

TEST(RecycledMemory, UsesAFreedBlockAgain) {
  void* const first = detail::TakeBlock(100);
  detail::KeepBlock(first, 100);
  void* const second = detail::TakeBlock(110);
  EXPECT_EQ(second, first);
  detail::KeepBlock(second, 110);
}

}  // namespace

}  // namespace platform
