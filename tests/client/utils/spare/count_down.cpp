#include "client/utils/spare/count_down.h"

#include "tests/support/frames.h"

namespace client {
namespace {

TEST(CreateCountDown, CountsRealSecondsToZero) {
  platform::Application application;
  platform::Application::Loop().SetTimeScale(0);
  std::vector<int> heard;
  CreateCountDown(2).Subscribe([&](int left) { heard.push_back(left); }).Detach();
  const auto negative = CreateCountDown(-2);
  platform::RunFrames(15);
  EXPECT_THAT(heard, testing::ElementsAre(2, 1));
  platform::RunFrames(20);
  EXPECT_THAT(heard, testing::ElementsAre(2, 1, 0));
  EXPECT_EQ(negative.Value(), -2);
}

}  // namespace
}  // namespace client
