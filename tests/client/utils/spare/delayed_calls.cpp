#include "client/utils/spare/delayed_calls.h"

#include "tests/support/frames.h"

namespace client {
namespace {

TEST(DelayedCalls, ComeOnceOrUntilStopped) {
  struct Caller : platform::Component {};
  platform::Application application;
  Caller& caller = platform::Node::World().AddChild().Add<Caller>();
  std::string calls;
  Invoke(caller, [&] { calls += '!'; }, 0.25f);
  const auto repeating = InvokeMethodRepeating(caller, [&] { calls += 'r'; }, 0.125f, 0.375f);
  for (int frame = 0; frame < 8; ++frame) {
    if (frame == 5) repeating.Stop();
    platform::RunFrames();
    calls += '.';
  }
  EXPECT_EQ(calls, "r.!..r.....");
}

}  // namespace
}  // namespace client
