#pragma once

#include <gtest/gtest.h>

#include <functional>
#include <string>
#include <vector>

namespace client {

struct NamedMove {
  std::string Name;
  std::function<void()> Make;
};

// Tries every sequence of `length` moves, and calls `settle` after each sequence. Stops at the first sequence that
// fails the test, and names it.
inline void InEveryOrder(const std::vector<NamedMove>& moves, int length, const std::function<void()>& settle) {
  std::size_t sequences = 1;
  for (int move = 0; move < length; ++move) sequences *= moves.size();
  for (std::size_t sequence = 0; sequence < sequences; ++sequence) {
    std::string made;
    std::size_t rest = sequence;
    for (int move = 0; move < length; ++move, rest /= moves.size()) {
      made += " " + moves[rest % moves.size()].Name;
      moves[rest % moves.size()].Make();
    }
    settle();
    ASSERT_FALSE(testing::Test::HasFailure()) << "after" << made;
  }
}

}  // namespace client
