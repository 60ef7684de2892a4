/*
 * Cancels a token after a time measured by a main loop or when an outer token is cancelled. The
 * tests step the loop by hand and destroy limits at awkward moments.
 */
#include "platform/async/time_limit.h"

#include "platform/async/main_loop.h"

namespace platform {

using namespace std::chrono_literals;

TEST(TimeLimit, CancelsWhenTheTimeIsUpAndLeavesTheOuterTokenAlone) {
  MainLoop loop;
  const CancellationSource outer;
  const TimeLimit limit(loop, 5s, outer.Token());
  loop.RunFrame(4999ms);
  EXPECT_FALSE(limit.Token().IsCancelled());
  loop.RunFrame(1ms);
  EXPECT_TRUE(limit.Token().IsCancelled());
  EXPECT_FALSE(outer.IsCancelled());
}

TEST(TimeLimit, MayBeDestroyedByTheWorkThatItCancels) {
  MainLoop loop;
  const auto work = [](MainLoop& on, CancellationToken outer) -> Task<> {
    // The limit lives in the coroutine, so cancelling the delay ends the coroutine and destroys
    // the limit.
    const TimeLimit limit(on, 5s, outer);
    co_await on.Delay(1h, limit.Token());
  };
  const CancellationSource outer;
  const Task<> stopped = work(loop, outer.Token());
  const Task<> late = work(loop, {});
  outer.Cancel();
  loop.RunFrame(0s);
  EXPECT_TRUE(stopped.IsCancelled());
  EXPECT_FALSE(late.IsCompleted());
  loop.RunFrame(5s);
  // The first frame uses up the time, and this one lets the cancelled delay notice it.
  loop.RunFrame(0s);
  EXPECT_TRUE(late.IsCancelled());
}

TEST(TimeLimit, OnceGoneCancelsNothing) {
  MainLoop loop;
  const CancellationSource outer;
  // The limit is a temporary that is gone after this statement, while its token lives on.
  const CancellationToken token = TimeLimit(loop, 5s, outer.Token()).Token();
  loop.RunFrame(5s);
  outer.Cancel();
  EXPECT_FALSE(token.IsCancelled());
}

}  // namespace platform
