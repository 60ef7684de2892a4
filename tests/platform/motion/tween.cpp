/*
 * Checks which values a tween delivers in each frame, and how a wait for it ends when it
 * completes, is killed, is cancelled or loses its application. The fixture's counting tween writes
 * into a shared list, so one comparison covers values, their order and the moment of completion.
 * The last two tests evaluate punches and curves directly, without frames.
 */
#include "platform/motion/tween.h"

#include "tests/support/frames.h"

namespace platform {
namespace {

using testing::ElementsAre;

struct Tweens : testing::Test {
  Tween Counting(float seconds) {
    return TweenValue<std::int64_t>(0, 100, seconds, [this](std::int64_t value) { Seen.push_back(value); });
  }
  Application Running;
  std::vector<std::int64_t> Seen;
};

TEST_F(Tweens, EaseOutByDefaultAndEndExactly) {
  const Task<> done = Counting(0.5f).OnComplete([&] { Seen.push_back(-1); }).Wait();
  RunFrames(5);
  // Frames of an eighth of a second put the tween at 1/4, 1/2, 3/4 and 1. Easing by 1 - (1 - t)²
  // gives 43.75, 75, 93.75 and 100, rounded. The fifth frame adds nothing.
  EXPECT_THAT(Seen, ElementsAre(44, 75, 94, 100, -1));
  EXPECT_TRUE(done.IsCompleted());
}

TEST_F(Tweens, FollowTheirClockAndSpeed) {
  Application::Loop().SetTimeScale(0);
  const Tween frozen = Tween(0.1f, [](float) {});
  Counting(1).SetEase(Ease::Linear).SetClock(Clock::Real).SetSpeed(4);
  RunFrames(2);
  // An eighth of a second at speed 4 is half of the tween's second. The frozen tween follows the
  // scaled clock, which stands.
  EXPECT_THAT(Seen, ElementsAre(50, 100));
  EXPECT_TRUE(frozen.IsActive());
  Application::End();
  EXPECT_TRUE(frozen.Wait().IsEndedByClosing());
}

TEST_F(Tweens, KillingEndsWaitsNormallyAndOnlyATokenCancelsThem) {
  auto doomed = Make<Lifetime>();
  const auto target = Make<Lifetime>();
  const CancellationSource skip;
  const Task<> killed = Counting(1).SetTarget(*target).OnComplete([] { FAIL(); }).Wait();
  const Task<> quiet = Counting(1).BindToSceneObject(doomed);
  const Task<> loud = Counting(1).BindToSceneObject(doomed, /*suppressCancellation=*/false);
  const Task<> skipped = Counting(1).WithCancellationImmediateKill(skip.Token());
  KillTweensOf(*target);
  skip.Cancel();
  // Checked before a frame has run, because the token must act at once.
  EXPECT_TRUE(skipped.IsCancelled());
  doomed = nullptr;
  RunFrames();
  EXPECT_NO_THROW(killed.Result());
  EXPECT_NO_THROW(quiet.Result());
  EXPECT_TRUE(loud.IsCancelled());
  // The tweens ended before their first frame, so not even a starting value was delivered.
  EXPECT_THAT(Seen, testing::IsEmpty());
}

TEST(Punch, SwingsOutThenBackBeyondRestAndSettles) {
  // Three swings, which end after one, three and six sixths of the time.
  const auto at = [](float fraction) { return Punch(fraction, 1, 3, 0.5f); };
  EXPECT_EQ(at(0), 0);
  EXPECT_NEAR(at(1 / 6.0f), 1, 1e-4);
  // The second swing passes rest by a third of the first one's reach.
  EXPECT_NEAR(at(0.5f), -1 / 3.0f, 1e-4);
  EXPECT_EQ(at(1), 0);
}

TEST(Curve, PassesThroughItsKeysWithoutSwingingBeyondThem) {
  const Curve curve{.Keys = {{0, 0}, {0.1f, 0.9f}, {0.8f, 1}, {1, 0.5f}}};
  for (const Vector2 key : curve.Keys) EXPECT_FLOAT_EQ(curve.Evaluate(key.X), key.Y);
  // A smooth curve through the steep rise to 0.9 could overshoot 1 before the key at 0.8. The
  // limit of 0.79 keeps both samples on the rising part.
  for (float time = 0; time < 0.79f; time += 0.01f) EXPECT_LE(curve.Evaluate(time), curve.Evaluate(time + 0.01f));
  // Beyond the last key its value holds.
  EXPECT_EQ(curve.Evaluate(7), 0.5f);
}

}  // namespace
}  // namespace platform
