/*
 * Plays one script of letters and frames through each timed operator and compares what comes out,
 * and in which frame. Every case gets a fresh application, so frame numbers start again. A frame
 * lasts an eighth of a second, so the span of three eighths equals three frames.
 */
#include "platform/reactive/timing.h"

#include <fmt/core.h>

#include "platform/reactive/subject.h"
#include "tests/support/frames.h"

namespace platform {
namespace {

TEST(TimedStreams, GoByTheRealClock) {
  using Letters = Observable<char>;
  using Texts = Observable<std::string>;
  const auto joined = [](const std::vector<char>& letters) { return std::string(letters.begin(), letters.end()); };
  const auto alone = [](char letter) { return std::string(1, letter); };
  const auto three = 3 * EighthOfASecond;
  // In the script, a letter is a value and a dot is a frame. Each result is written after the number of its frame.
  const std::string script = "ab.c....d..";
  // Letters come in frames 0, 0, 1 and 5. Throttle waits for quiet: c is due at 1 + 3 = 4, while d
  // would be due at 8 and is released by the completion in frame 7. Buffer gives out "ab" at once,
  // as two letters fill it.
  const std::pair<std::function<Texts(Letters)>, std::string> cases[] = {
      {[&](Letters letters) { return Throttle(letters, three).Select(alone); }, "4c 7d "},
      {[&](Letters letters) { return ThrottleFirst(letters, three).Select(alone); }, "0a 5d "},
      {[&](Letters letters) { return Buffer(letters, three, 2).Select(joined); }, "0ab 3c 6d "},
      {[&](Letters letters) { return BatchFrame(letters).Select(joined); }, "1ab 2c 6d "},
      {[&](Letters) { return Interval(three).Select([](Unit) { return std::string(); }); }, "3 6 "},
  };
  for (const auto& [timed, expected] : cases) {
    Application application;
    // Scaled time stands still, so an operator that used it would time nothing.
    Application::Loop().SetTimeScale(0);
    Subject<char> letters;
    std::string heard;
    const Subscription listening = timed(letters).Subscribe(
        [&](const std::string& text) { heard += fmt::format("{}{} ", Application::Loop().FrameCount(), text); });
    for (const char letter : script) letter == '.' ? RunFrames() : letters.OnNext(letter);
    letters.OnCompleted();
    EXPECT_EQ(heard, expected);
  }
}

}  // namespace
}  // namespace platform
