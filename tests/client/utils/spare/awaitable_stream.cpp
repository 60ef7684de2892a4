/*
 * Fires a value from within the handling of another and checks that asynchronous handlers start
 * once for each and that the outer call waits.
 */
#include "client/utils/spare/awaitable_stream.h"

namespace client {
namespace {

TEST(AwaitableStream, StartsEachHandlerOnceForEachValueAndWaitsForAll) {
  platform::SignalBus bus;
  // Subscribed before the stream's own handlers, so 2 is fired and handled before they start on 1.
  bus.GetStream<int>().Where([](int value) { return value == 1; }).Subscribe([&] { bus.Fire(2); }).Detach();
  AwaitableStream<int> stream(bus);
  platform::TaskSource<> slow;
  std::vector<int> started;
  stream.AsyncStreamSubscribe([&](int) { return slow.Task(); }).Detach();
  stream.AsyncStreamSubscribe([&](int value) { return started.push_back(value), platform::Task<>::CompletedTask(); })
      .Detach();
  const platform::Task<> fired = stream.AsyncStreamFire(1);
  EXPECT_THAT(started, testing::ElementsAre(2, 1));
  // Both values share the slow task, so completing it once releases everything.
  EXPECT_FALSE(fired.IsCompleted());
  slow.Complete();
  EXPECT_TRUE(fired.IsCompleted());
}

}  // namespace
}  // namespace client
