/*
 * Checks helpers that wait for time, for other tasks or for the main thread. The delays and limits
 * advance with the frames of a running application, while the combined tasks can be judged without
 * one.
 */
#include "client/utils/async/async_task_utils.h"

#include "tests/support/frames.h"
#include "tests/support/recorded_log.h"

namespace client {
namespace waits {

using namespace platform;
using namespace std::chrono_literals;

TEST(DelaySeconds, CountsWholeMillisecondsOfItsClock) {
  const Application application;
  EXPECT_TRUE(DelaySeconds(-1).IsCompleted());
  // Fractions of a millisecond are cut off: 0.0004 seconds become 0 but still take a frame, and
  // 1.5009 become 1500 milliseconds.
  const Task<> tiny = DelaySeconds(0.0004f), scaled = DelaySeconds(1.5009f), real = DelaySeconds(1.5f, true);
  EXPECT_FALSE(tiny.IsCompleted());
  // With scaled time standing still, only the real clock's delay and the one of zero length can
  // end.
  Application::Loop().SetTimeScale(0);
  RunFrames(1, 1500ms);
  EXPECT_TRUE(tiny.IsCompleted() && real.IsCompleted() && !scaled.IsCompleted());
  Application::Loop().SetTimeScale(1);
  RunFrames(1, 1500ms);
  EXPECT_TRUE(scaled.IsCompleted());
}

TEST(AwaitWithTimeLimit, SaysWhichCameFirstAndLeavesTheTaskRunning) {
  const Application application;
  const RecordedLog log;
  const TaskSource<> never;
  EXPECT_FALSE(AwaitWithTimeLimit(Task<>::CompletedTask(), 0).Result());
  const Task<bool> late = AwaitWithTimeLimit(never.Task(), 1);
  RunFrames(8);
  // True means that the limit came first. Eight frames of an eighth make up the one second.
  EXPECT_TRUE(late.Result());
  EXPECT_FALSE(never.IsCompleted());
  EXPECT_THAT(log.Errors, testing::ElementsAre(testing::StartsWith("TimeLimit reached")));
}

TEST(AnyTaskReturnsTrue, EndsAtTheFirstYesFailureOrCancellation) {
  const Task<bool> no = Task<bool>::FromResult(false), yes = Task<bool>::FromResult(true);
  const TaskSource<bool> never;
  const CancellationSource stop;
  EXPECT_FALSE(AnyTaskReturnsTrue({no, no}, {}).Result());
  // A yes decides the result even though an earlier task in the list is still open.
  EXPECT_TRUE(AnyTaskReturnsTrue({no, never.Task(), yes}, {}).Result());
  const Task<bool> failed = CallbackToAsync<bool>([](auto) { throw Exception("no line"); });
  EXPECT_THROW(AnyTaskReturnsTrue({never.Task(), failed}, {}).Result(), Exception);
  const Task<bool> stopped = AnyTaskReturnsTrue({never.Task()}, stop.Token());
  stop.Cancel();
  EXPECT_TRUE(stopped.IsCancelled());
}

Task<std::vector<bool>> HopFromAWorker(MainLoop& loop) {
  co_await loop.SwitchToWorker();
  const bool ranOnLoop = co_await ExecuteOnMainThreadAndReturnToPreviousContext([&loop] { return loop.IsOnLoop(); });
  // The second call starts from wherever the first one left the coroutine.
  co_return {ranOnLoop, co_await ExecuteOnMainThreadAndReturnToPreviousContext([&loop] { return loop.IsOnLoop(); })};
}

TEST(ExecuteOnMainThread, RunsTheActionThereWhereverItIsCalled) {
  const Application application;
  // RunUntil keeps the loop turning, which the actions sent to it need in order to run.
  EXPECT_THAT(Application::Loop().RunUntil(HopFromAWorker(Application::Loop())), testing::ElementsAre(true, true));
}

}  // namespace waits
}  // namespace client
