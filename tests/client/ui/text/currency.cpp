/*
 * Checks that Briefly shortens amounts from 1,000 on by cutting, not rounding, so 1,999 is never
 * told as 2k.
 */
#include "client/ui/text/currency.h"

#include <gtest/gtest.h>

namespace client {
namespace {

TEST(Currency, TellsGreatAmountsBrieflyAndNeverMoreThanThereIs) {
  EXPECT_EQ(Briefly(999), "999");
  EXPECT_EQ(Briefly(1'000), "1k");
  EXPECT_EQ(Briefly(1'999), "1.9k");
  EXPECT_EQ(Briefly(15'000), "15k");
  EXPECT_EQ(Briefly(999'999), "999k");
  EXPECT_EQ(Briefly(2'147'483'647), "2.1B");
}

}  // namespace
}  // namespace client
