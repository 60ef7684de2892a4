/*
 * Checks the text form of a Guid, the texts that parsing refuses, and that new ones are random and
 * distinct even when several threads draw them at once.
 */
#include "platform/core/guid.h"

#include <set>
#include <thread>

namespace platform {

using namespace literals;

TEST(Guid, ReadsAndWritesItsText) {
  // Capital letters are accepted but written back in lower case.
  const Guid guid = "0D9f3a52-7c1e-4b58-9a64-5e2f8c01b7d3"_guid;
  EXPECT_EQ(guid.ToString(), "0d9f3a52-7c1e-4b58-9a64-5e2f8c01b7d3");
  EXPECT_EQ(Guid::Parse(guid.ToString()), guid);
  EXPECT_EQ(Guid().ToString(), "00000000-0000-0000-0000-000000000000");
  // The first halves are equal, so the order has to come from the second.
  EXPECT_LT("00000000-0000-0001-0000-000000000000"_guid, "00000000-0000-0001-0000-000000000001"_guid);
}

TEST(Guid, RefusesOtherTexts) {
  // No hyphens, a digit too few, one too many, a digit in place of a hyphen, a letter beyond f,
  // and a sign.
  for (const char* text : {"", "0d9f3a527c1e4b589a645e2f8c01b7d3", "0d9f3a52-7c1e-4b58-9a64-5e2f8c01b7d",
                           "0d9f3a52-7c1e-4b58-9a64-5e2f8c01b7d30", "0d9f3a52-7c1e-4b58-9a6425e2f8c01b7d3",
                           "0d9f3a52-7c1e-4b58-9a64-5e2f8c01b7dg", "-d9f3a52-7c1e-4b58-9a64-5e2f8c01b7d3"}) {
    EXPECT_FALSE(Guid::Parse(text)) << text;
  }
}

TEST(Guid, NewOnesDifferAcrossThreadsAndSayThatTheyAreRandom) {
  std::array<std::vector<Guid>, 3> drawn;
  {
    std::vector<std::jthread> threads;
    for (auto& guids : drawn) {
      // Each thread fills a vector of its own, so no lock is needed. The jthreads join at the end
      // of the block, before the vectors are read.
      threads.emplace_back([&guids] {
        for (int i = 0; i < 1000; ++i) guids.push_back(Guid::New());
      });
    }
  }
  std::set<Guid> different;
  for (const auto& guids : drawn) {
    for (const Guid& guid : guids) {
      different.insert(guid);
      // The 4 is the version for random Guids, and 8, 9, a or b carries the standard variant bits.
      EXPECT_THAT(guid.ToString(), testing::MatchesRegex("........-....-4...-[89ab]...-............"));
    }
  }
  EXPECT_EQ(different.size(), 3000);
}

}  // namespace platform
