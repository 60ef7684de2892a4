/*
 * Exercises GameResources at the edges of its range, then with a price in two currencies. Refused
 * calls must leave balances as they were.
 */
#include "engine/model/player/resources.h"

#include "platform/core/json.h"

namespace engine {

using enum MetaGameResourceType;
constexpr std::int64_t Most = std::numeric_limits<std::int64_t>::max();

TEST(Resources, StayWithinTheirRange) {
  GameResources resources;
  EXPECT_FALSE(resources.TryToAdd(HardCurrency, -1));
  EXPECT_THAT(platform::WriteJson(resources), testing::Not(testing::HasSubstr("HardCurrency")));

  // Consuming 0 succeeds even without an entry. After these two calls the JSON shows a balance of
  // 0, whereas the refused addition above left no entry.
  EXPECT_TRUE(resources.TryToConsume(HardCurrency, 0));
  EXPECT_FALSE(resources.TryToConsume(HardCurrency, 1));
  EXPECT_THAT(platform::WriteJson(resources), testing::HasSubstr(R"("HardCurrency": 0)"));

  EXPECT_TRUE(resources.TryToAdd(HardCurrency, 10));
  EXPECT_FALSE(resources.TryToConsume(HardCurrency, 11));
  EXPECT_FALSE(resources.TryToConsume(HardCurrency, -5));
  // 10 plus the largest value would overflow, so the balance stops at the maximum and the call
  // still succeeds.
  EXPECT_TRUE(resources.TryToAdd(HardCurrency, Most));
  EXPECT_EQ(resources.GetValueByType(HardCurrency), Most);
}

TEST(Resources, PayAPriceInSeveralCurrenciesWholeOrNotAtAll) {
  GameResources resources;
  resources.TryToAdd(HardCurrency, 10);
  // The 4 in HardCurrency could be paid, but the missing SoftCurrency must stop that deduction
  // too.
  EXPECT_FALSE(resources.TryConsumeMultipleResources({{HardCurrency, 4}, {SoftCurrency, 1}}));
  EXPECT_EQ(resources.GetValueByType(HardCurrency), 10);
  resources.TryToAdd(SoftCurrency, 1);
  EXPECT_TRUE(resources.TryConsumeMultipleResources({{HardCurrency, 4}, {SoftCurrency, 1}}));
  EXPECT_EQ(resources.GetValueByType(HardCurrency), 6);
  EXPECT_EQ(resources.GetValueByType(SoftCurrency), 0);
}

}  // namespace engine
