/*
 * Checks two ways to avoid needless work: callers that share one running task, and a burst of
 * requests that ends in a single run.
 */
#include "client/utils/async/execution_tasks.h"

#include "tests/support/frames.h"

namespace client {
namespace {

TEST(SingleExecutionTask, CallersShareARunAndAFailedOneCanBeRepeated) {
  std::vector<platform::TaskSource<int>> runs;
  // Each start adds a source, so the size of the list counts the runs.
  SingleExecutionTask<int> job([&] { return runs.emplace_back().Task(); });
  const auto first = job.ExecuteOrGetExistingTask();
  const auto second = job.ExecuteOrGetExistingTask();
  ASSERT_EQ(runs.size(), 1);
  runs[0].Fail(std::make_exception_ptr(platform::Exception("offline")));
  EXPECT_THROW(first.Result(), platform::Exception);
  EXPECT_TRUE(second.IsFaulted());
  // The failed run is not kept, so this call starts a second one.
  const auto third = job.ExecuteOrGetExistingTask();
  runs.at(1).Complete(7);
  EXPECT_EQ(third.Result(), 7);
}

TEST(ThrottledExecutionTask, RunsOnceAfterABurstUnlessDisposed) {
  platform::Application application;
  int runs = 0;
  ThrottledExecutionTask job([&] { ++runs; }, 0.25f);
  // Each request restarts the wait of 0.25 seconds, or two frames, and only one has passed since
  // the last.
  for (int i = 0; i < 3; ++i) job.RequestExecute(), platform::RunFrames();
  EXPECT_EQ(runs, 0);
  platform::RunFrames();
  EXPECT_EQ(runs, 1);
  job.RequestExecute();
  job.Dispose();
  platform::RunFrames(4);
  EXPECT_EQ(runs, 1);
}

}  // namespace
}  // namespace client
