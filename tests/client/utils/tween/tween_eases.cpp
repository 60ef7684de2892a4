#include "client/utils/tween/tween_eases.h"

#include "tests/support/recorded_log.h"

namespace client {
namespace {

TEST(TweenEases, GiveTheStandardValues) {
  using enum EaseType;
  const std::tuple<EaseType, float, float> cases[] = {{linear, 1.5f, 10},
                                                      {easeInQuad, 1.5f, 22.5f},
                                                      {easeOutCubic, 0.5f, 8.75f},
                                                      {easeInOutQuint, 0.75f, 9.84375f},
                                                      {easeOutSine, 1 / 3.0f, 5},
                                                      {easeInExpo, 0, 0.009766f},
                                                      {easeInOutCirc, 0.3f, 1},
                                                      {easeOutBounce, 0.5f, 7.65625f},
                                                      {easeInOutBounce, 0.25f, 1.171875f},
                                                      {easeOutBack, 0.5f, 10.876975f},
                                                      {easeInOutBack, 0.25f, -0.996818f},
                                                      {easeOutElastic, 0.15f, 13.535534f},
                                                      {easeInOutElastic, 0.575f, 11.767767f},
                                                      {easeInOutElastic, 1, 10},
                                                      {spring, 0.5f, 10.5102f}};
  for (const auto& [type, fraction, expected] : cases) {
    EXPECT_NEAR(TweenEases::GetEasingFunction(type)(2, 12, fraction), 2 + expected, 0.001f) << platform::NameOf(type);
  }
  EXPECT_EQ(TweenEases::clerp(350, 10, 0.5f), 360);
  EXPECT_EQ(TweenEases::clerp(10, 350, 0.5f), 0);
}

TEST(TweenEases, AnUnknownOneIsLinearWithAWarning) {
  platform::RecordedLog log;
  EXPECT_EQ(TweenEases::GetEasingFunction(EaseType::punch)(0, 10, 0.5f), 5);
  EXPECT_EQ(TweenEases::GetEasingFunction(EaseType{99})(0, 10, 0.5f), 5);
  EXPECT_EQ(log.Others.size(), 2);
}

}  // namespace
}  // namespace client
