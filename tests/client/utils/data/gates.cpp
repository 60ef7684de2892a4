/*
 * Checks two small guards that hand out holds. SharedResourceAccess counts as used while at least
 * one hold is left, and SingleExecutionGate lets one coroutine in at a time and queues the others.
 * Releasing a hold is what reports the change or admits the next in line.
 */
#include "client/utils/data/shared_resource_access.h"
#include "client/utils/data/single_execution_gate.h"
#include "platform/async/task.h"
#include "tests/support/recorded_log.h"

namespace client {
namespace {

using platform::Hold;
using platform::Task;

TEST(SharedResourceAccess, IsUsedFromTheFirstHoldToTheLastRelease) {
  SharedResourceAccess access;
  std::vector<bool> heard;
  access.OnSharedResourceAccessStatusChange().Subscribe([&](bool isUsed) { heard.push_back(isUsed); }).Detach();
  Hold first = access.Acquire();
  Hold second = access.Acquire();
  first.Dispose();
  EXPECT_TRUE(access.IsUsed());
  second.Dispose();
  // The first false is the state at the time of subscribing. The second hold and the first release
  // change nothing and so report nothing.
  EXPECT_THAT(heard, testing::ElementsAre(false, true, false));
}

TEST(SharedResourceAccess, NeitherADuplicateNorAStaleHoldReleasesAnothersKey) {
  platform::RecordedLog log;
  SharedResourceAccess access;
  Hold stale = access.Acquire("spin");
  // A key that is already taken gives an empty hold, and the first holder keeps it.
  EXPECT_FALSE(access.Acquire("spin"));
  EXPECT_TRUE(access.IsUsed());
  access.Release("spin");
  access.Release("spin");
  const Hold current = access.Acquire("spin");
  // The key was released by name and taken again, so this old hold must not free it for the new
  // owner. It does so without a third error.
  stale.Dispose();
  EXPECT_TRUE(access.IsUsed());
  EXPECT_THAT(log.Errors, testing::ElementsAre(testing::HasSubstr("not added"), testing::HasSubstr("not removed")));
}

Task<> PassThrough(SingleExecutionGate* gate, std::string* order, char name, Task<> work) {
  // The turn lasts until the coroutine ends, also when the work is cancelled.
  const Hold turn = co_await gate->Acquire();
  *order += name;
  co_await work;
}

TEST(SingleExecutionGate, AdmitsOneAtATimeInOrderAndIsFreeInBetween) {
  SingleExecutionGate gate;
  std::string order;
  platform::TaskSource<> first, second;
  PassThrough(&gate, &order, 'a', first.Task()).Forget();
  PassThrough(&gate, &order, 'b', second.Task()).Forget();
  const auto whenFree = gate.ObserveIsAcquired().Where(std::logical_not());
  whenFree.Subscribe([&] { order += '.'; }).Detach();
  whenFree.SubscribeOnce([&] { PassThrough(&gate, &order, 'c', Task<>::CompletedTask()).Forget(); }).Detach();
  EXPECT_EQ(order, "a");
  first.Cancel();
  // The gate reports that it is free before b enters. The c that joins at that moment still goes
  // behind b, which was waiting already.
  EXPECT_EQ(order, "a.b");
  second.Complete();
  EXPECT_EQ(order, "a.b.c.");
}

TEST(SingleExecutionGate, ALongLineDoesNotUseUpTheStack) {
  SingleExecutionGate gate;
  std::string order;
  platform::TaskSource<> work;
  // The first one holds the gate and the rest queue. If each release resumed the next inside its
  // own call, 30,000 nested calls would pile up.
  for (int i = 0; i < 30'000; ++i) PassThrough(&gate, &order, 'x', work.Task()).Forget();
  work.Complete();
  EXPECT_EQ(order.size(), 30'000);
  EXPECT_FALSE(gate.IsAcquired());
}

}  // namespace
}  // namespace client
