#include "engine/foundations/random_provider.h"

#include "engine/foundations/debug.h"
#include "tests/support/scripted_random.h"

namespace engine {

namespace {

using testing::ElementsAre;

TEST(ConsistentRandom, HasOneSequenceForEachSeed) {
  constexpr std::int32_t lowest = std::numeric_limits<std::int32_t>::min();
  const struct {
    std::int32_t Seed;
    std::array<std::int32_t, 3> Numbers;
  } cases[] = {
      {0, {1559595546, 1755192844, 1649316166}},      {42, {1434747710, 302596119, 269548474}},
      {-42, {1434747710, 302596119, 269548474}},      {2147483647, {1559595546, 1755192844, 1649316172}},
      {lowest, {1559595546, 1755192844, 1649316172}},
  };
  for (const auto& [seed, numbers] : cases) {
    SCOPED_TRACE(seed);
    ConsistentRandom random(seed);
    for (const std::int32_t number : numbers) EXPECT_EQ(random.Next(), number);
  }
}

TEST(ConsistentRandom, GoesOnBeyondItsFirstNumbers) {
  ConsistentRandom random(42);
  for (int i = 1; i < 1000; ++i) random.Next();
  EXPECT_EQ(random.Next(), 2076300622);
}

class RandomProviderTest : public testing::Test {
 protected:
  RandomProviderTest() { Random.SetSeed(12345); }

  std::vector<std::int32_t> EightDraws(std::int32_t min, std::int32_t max, bool isMaxInclusive) {
    std::vector<std::int32_t> draws(8);
    for (std::int32_t& draw : draws) draw = Random.Range(min, max, isMaxInclusive);
    return draws;
  }

  RandomProvider Random;
};

TEST_F(RandomProviderTest, DrawsAgainForAnExceptedValueOfAnEnumeration) {
  using enum DebugMessageType;
  // With this seed, the first, the first again and the last of the four values are drawn.
  EXPECT_EQ(Random.GetRandomEnumValue<DebugMessageType>({Log}), Exception);
  EXPECT_EQ(Random.GetSeed(), 12348);
  EXPECT_THROW(Random.GetRandomEnumValue<DebugMessageType>({Log, Warning, Error, Exception}),
               platform::ArgumentException);
}

TEST_F(RandomProviderTest, CountsEachDraw) {
  EXPECT_THAT(EightDraws(0, 10, false), ElementsAre(0, 0, 7, 5, 7, 8, 1, 7));
  EXPECT_EQ(Random.GetSeed(), 12353);

  Random.SetSeed(12345);
  EXPECT_THAT(EightDraws(-5, 5, true), ElementsAre(-4, -4, 3, 0, 3, 4, -3, 3));
}

TEST_F(RandomProviderTest, ShufflesAndPicksCopies) {
  const std::vector<char> letters{'A', 'B', 'C', 'D', 'E'};
  EXPECT_THAT(Random.Shuffle(letters), ElementsAre('A', 'B', 'E', 'C', 'D'));
  EXPECT_EQ(Random.GetSeed(), 12350);

  Random.SetSeed(12345);
  EXPECT_THAT(Random.PickRandom(letters, 2), ElementsAre('A', 'B'));
  EXPECT_EQ(Random.GetSeed(), 12347);

  EXPECT_THAT(Random.PickRandom(letters, 9), testing::UnorderedElementsAreArray(letters));
  EXPECT_EQ(Random.GetSeed(), 12352);
  EXPECT_THAT(Random.PickRandom(std::vector<char>(), 1), testing::IsEmpty());
  EXPECT_EQ(Random.GetSeed(), 12352);
}

TEST_F(RandomProviderTest, BeginsTheSequenceOfItsSeedAfterAScope) {
  Random.Next();
  {
    const ScopedRandomContext scope(Random, 7);
    EXPECT_EQ(Random.GetSeed(), 7);
    Random.Next();
  }
  EXPECT_EQ(Random.GetSeed(), 12346);
  RandomProvider fresh;
  fresh.SetSeed(12346);
  EXPECT_EQ(Random.Next(), fresh.Next());
}

TEST(IRandomProvider, StaysInRangeWhenADrawRoundsUpToOne) {
  constexpr std::int32_t largest = std::numeric_limits<std::int32_t>::max();
  ScriptedRandom random{1, 1, 1, 1, 1, 1};
  EXPECT_FALSE(random.Chance01(1));
  EXPECT_EQ(random.Range(-3, 4, false), 3);
  EXPECT_EQ(random.Range(-3, 4, true), 4);
  EXPECT_EQ(random.Range(0, largest, true), largest);
  EXPECT_EQ(random.Range(2.5f, 4.0f), 4.0f);
  EXPECT_EQ(random.Next(), 1);
}

}  // namespace

}  // namespace engine
