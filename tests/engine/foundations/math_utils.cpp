#include "engine/foundations/math_utils.h"

#include "platform/core/exception.h"

namespace engine {

namespace {

TEST(MathUtils, ClampsOnlyToLimitsInOrder) {
  EXPECT_EQ(Clamp(7, 1, 5), 5);
  EXPECT_EQ(Clamp(std::int64_t{-7}, -1, 5), -1);
  EXPECT_THROW(Clamp(7, 5, 1), platform::ArgumentException);
  EXPECT_EQ(Lerp(0, 10, 1.5f), 10);
  EXPECT_EQ(Lerp(0, 10, -1), 0);
  EXPECT_EQ(ClampArrayIndex(7, 3), 2);
  EXPECT_EQ(ClampArrayIndex(-1, 3), 0);
  EXPECT_THROW(ClampArrayIndex(0, 0), platform::ArgumentException);
}

TEST(MathUtils, AnswersTheLargestNumberWhereAResultDoesNotFit) {
  constexpr std::int64_t largest = std::numeric_limits<std::int64_t>::max();
  constexpr std::int64_t smallest = std::numeric_limits<std::int64_t>::min();
  EXPECT_EQ(SafeLongAddition(largest, 1), largest);
  EXPECT_EQ(SafeLongAddition(smallest, -1), largest);
  EXPECT_EQ(SafeLongAddition(smallest, 1), smallest + 1);
  EXPECT_EQ(SafeLongMultiplication(1LL << 32, -(1LL << 31)), largest);
  EXPECT_EQ(SafeLongMultiplication(1LL << 32, 1LL << 31), largest);
  EXPECT_EQ(SafeLongMultiplication(smallest, 0), 0);
  EXPECT_EQ(SafeLongMultiplication(-3, 4), -12);
}

TEST(MathUtils, CutsAnyRealNumberToAWholeOne) {
  constexpr std::int32_t largest = std::numeric_limits<std::int32_t>::max();
  constexpr std::int32_t smallest = std::numeric_limits<std::int32_t>::min();
  EXPECT_EQ(CutToWhole<std::int32_t>(-2.9f), -2);
  EXPECT_EQ(CutToWhole<std::int32_t>(2147483520.0f), 2147483520);
  EXPECT_EQ(CutToWhole<std::int32_t>(2147483648.0f), largest);
  EXPECT_EQ(CutToWhole<std::int32_t>(2147483647.5), largest);
  EXPECT_EQ(CutToWhole<std::int32_t>(-1e20f), smallest);
  EXPECT_EQ(CutToWhole<std::int64_t>(0x1p63), std::numeric_limits<std::int64_t>::max());
  EXPECT_EQ(CutToWhole<std::int32_t>(std::numeric_limits<float>::quiet_NaN()), 0);
}

}  // namespace

}  // namespace engine
