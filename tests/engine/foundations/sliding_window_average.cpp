#include "engine/foundations/sliding_window_average.h"

#include "platform/core/exception.h"
#include "platform/core/json.h"

namespace engine {

namespace {

using testing::Optional;

TEST(SlidingWindowAverage, AveragesTheLastValues) {
  SlidingWindowAverage window(3);
  const struct {
    std::int64_t Value;
    std::optional<std::int64_t> Average;
  } steps[] = {{10, {}}, {20, {}}, {31, 20}, {4, 18}, {-100, -21}};
  for (const auto& [value, average] : steps) {
    window.AddValue(value);
    EXPECT_EQ(window.GetAverage(), average);
  }
}

TEST(SlidingWindowAverage, IsEmptiedByAnotherSizeOnly) {
  SlidingWindowAverage window(2);
  window.AddValue(1);
  window.SetWindowSize(2);
  EXPECT_EQ(window.Count(), 1);
  EXPECT_THROW(window.SetWindowSize(0), platform::ArgumentException);
  EXPECT_EQ(window.Count(), 1);
  window.SetWindowSize(1);
  EXPECT_FALSE(window.HasEnoughSamples());
  window.AddValue(7);
  EXPECT_THAT(window.GetAverage(), Optional(7));
}

TEST(SlidingWindowAverage, GoesOnWhereItWasSaved) {
  SlidingWindowAverage window(4);
  for (const std::int64_t value : {1, 2, 3, 4, 5}) window.AddValue(value);
  SlidingWindowAverage read(8);
  EXPECT_THAT(platform::ReadJson(platform::WriteJson(window), read), testing::IsEmpty());
  read.AddValue(6);
  EXPECT_THAT(read.GetAverage(), Optional((3 + 4 + 5 + 6) / 4));
}

TEST(SlidingWindowAverage, StartsAfreshFromASaveThatMakesNoSense) {
  for (const std::string_view save :
       {R"({"_windowSize": 0})", R"({"_windowSize": 2000000000})", R"({"_windowSize": 2, "_values": [1]})",
        R"({"_values": [1], "_index": 1})", R"({"_values": [1], "_count": 2})", R"({"_values": [1], "_index": -1})"}) {
    SCOPED_TRACE(save);
    SlidingWindowAverage window;
    platform::ReadJson(save, window);
    window.AddValue(3);
    EXPECT_THAT(window.GetAverage(), Optional(3));
  }
}

}  // namespace

}  // namespace engine
