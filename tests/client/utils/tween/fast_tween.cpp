#include "client/utils/tween/fast_tween.h"

#include "platform/ui/graphic.h"
#include "tests/support/small_scene.h"

namespace client {
namespace {

using platform::RunFrames;
using testing::ElementsAre;

struct FastTweens : platform::SmallScene {
  struct Runner : platform::Component {};

  // Returns the values that the tween reports, and -99 when it is complete.
  std::vector<double> Run(platform::Routine routine) {
    platform::Node::World().AddChild().Add<Runner>().StartRoutine(std::move(routine));
    RunFrames(10);
    return std::exchange(Seen, {});
  }

  std::vector<double> Seen;
  const std::function<void(double)> Note = [this](double value) { Seen.push_back(value); };
  const std::function<void()> Done = [this] { Seen.push_back(-99); };
};

TEST_F(FastTweens, ReportTheStartAtOnceAndTheEndExactly) {
  using enum EaseType;
  EXPECT_THAT(Run(FastTween::Tween(0.0f, 10.0f, 0.5f, Note, linear, Done)), ElementsAre(0, 2.5, 5, 7.5, 10, -99));
  EXPECT_THAT(Run(FastTween::Tween(-1, 1, 1, Note)), ElementsAre(0, 1));
  EXPECT_THAT(Run(FastTween::Pulsate(0, 4, 0.5f, Note, linear, 0.25f)),
              ElementsAre(0, 4, 4, testing::_, testing::_, 0));
  const auto noteX = [&](platform::Vector2 point) { Note(point.X); };
  EXPECT_THAT(Run(FastTween::Tween(platform::Vector2(), {8, 0}, 0.25f, noteX, easeOutBack)),
              ElementsAre(testing::_, 8, 8));
  for (const float time : {0.0f, INFINITY})
    EXPECT_THAT(Run(FastTween::Tween(0.0f, 1.0f, time, Note, linear, Done)), ElementsAre());
}

TEST_F(FastTweens, AFadeKeepsTheColourAndAPulseEndsWhiteAtItsOwnSize) {
  platform::Graphic& image = *Load("  Image: {color: blue}").Get<platform::Graphic>();
  Run(FastTween::FadeUiImage(image));
  EXPECT_EQ(image.Color().ToHex(), "0000FF00");

  image.StartRoutine(FastTweenUtil::PulsateText(image, 1, 0.5f, 2));
  RunFrames(2);
  EXPECT_EQ(std::pair(image.Color().ToHex(), Root->LocalScale().X), std::pair(std::string("FF0000FF"), 2.0f));
  RunFrames(2);
  EXPECT_EQ(std::pair(image.Color().ToHex(), Root->LocalScale().X), std::pair(std::string("FFFFFFFF"), 1.0f));
}

TEST_F(FastTweens, CancelledOneStopsAndTheOtherJumpsToItsEnd) {
  const platform::CancellationSource skip;
  const auto stopping = FastTween::TweenAsync(1, 2, 1, Note, EaseType::linear, Done, false, skip.Token());
  const auto jumping = FastTween::TweenAsyncLong(5, 6, 1, Note, Done, false, skip.Token());
  skip.Cancel();
  RunFrames();
  EXPECT_THAT(Seen, ElementsAre(1, 5, 6, -99));
  EXPECT_NO_THROW(stopping.Result());
}

TEST_F(FastTweens, AFailingStepIsReportedAndTheEndIsStillReached) {
  const auto fragile = [&](float value) { value < 1 ? throw platform::Exception("slipped") : Note(value); };
  FastTween::TweenAsync(0, 1, 1, fragile, EaseType::linear, Done).Result();
  EXPECT_THAT(Seen, ElementsAre(1, -99));
  EXPECT_EQ(TakeErrors().size(), 1);
}

}  // namespace
}  // namespace client
