/*
 * Looks up escalating prices by a zero-based index and runs the setup checks, comparing the
 * messages each one reports.
 */
#include "engine/model/primitives/escalating_price.h"

#include "tests/support/recorded_checks.h"
#include "tests/support/recorded_debug.h"

namespace engine {

namespace {

using testing::ElementsAre;

TEST(EscalatingPrice, RisesToItsLastPrice) {
  RecordedDebug debug;
  EscalatingPrice price;
  EXPECT_EQ(price.GetPrice(0, debug), std::nullopt);
  EXPECT_THAT(debug.Messages, ElementsAre("Error: failed to get price, prices are null"));
  price.Prices = {10, 20, 40};
  EXPECT_EQ(price.GetPrice(0, debug), 10);
  EXPECT_EQ(price.GetPrice(2, debug), 40);
  // Three prices cover indexes 0 to 2. Index 3 has no price until InfiniteEscalation makes the
  // last one, 40, repeat.
  EXPECT_EQ(price.GetPrice(3, debug), std::nullopt);
  price.InfiniteEscalation = true;
  EXPECT_EQ(price.GetPrice(3, debug), 40);
}

TEST(EscalatingPrice, ChecksItsPrices) {
  DefaultGameContainer services;
  EscalatingPrice price;
  EXPECT_THAT(ChecksFailedBy(price, services), ElementsAre("Escalating prices null or empty"));
  // A price of 0 is allowed, so just the -1 is reported.
  price.Prices = {5, 0, -1};
  EXPECT_THAT(ChecksFailedBy(price, services), ElementsAre("price >= 0"));
}

}  // namespace

}  // namespace engine
