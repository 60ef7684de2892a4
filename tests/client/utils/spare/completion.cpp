#include "client/utils/spare/completion.h"

#include "tests/support/recorded_log.h"

namespace client {
namespace {

TEST(DynamicAwaitAll, WaitsAlsoForLaterTasksAndStartsAnewAfterAnEnd) {
  const platform::RecordedLog log;
  DynamicAwaitAll all;
  EXPECT_TRUE(all.Task().IsCompleted());
  EXPECT_THAT(log.Others, testing::SizeIs(1));
  platform::TaskSource<> first, second;
  all.Add(first.Task());
  const platform::Task<> both = all.Task();
  all.Add(second.Task());
  first.Complete();
  EXPECT_FALSE(both.IsCompleted());
  second.Complete();
  EXPECT_TRUE(both.IsCompleted());
}

}  // namespace
}  // namespace client
