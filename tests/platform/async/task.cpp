/*
 * Completes, fails, cancels and drops tasks, mostly through a TaskSource, and checks what awaiting
 * coroutines see. Small coroutines pass results on or hold parameters, and the tests watch the
 * order in which they resume, what is reported and when things are freed. Completing a source
 * resumes its awaiters within that call, so most checks follow it directly. The last test lets
 * threads compete for the same source.
 */
#include "platform/async/task.h"

#include <thread>

#include "platform/async/cancellation.h"

namespace platform {
namespace {

Task<> Append(Task<std::string> text, std::string suffix, std::vector<std::string>& log) {
  // Changes a copy, since the awaiters share one result and a suffix added in place would reach
  // the next of them.
  std::string own = co_await text;
  own += suffix;
  log.push_back(own);
}

TEST(Task, GivesAllAwaitersTheSameResultInTheirOrder) {
  TaskSource<std::string> source;
  std::vector<std::string> log;
  Append(source.Task(), "-first", log).Forget();
  Append(source.Task(), "-second", log).Forget();
  Append(source.Task(), "-third", log).Forget();
  EXPECT_THAT(log, testing::IsEmpty());

  EXPECT_TRUE(source.Complete("coin"));
  // The first outcome stands: a second one returns false and changes nothing.
  EXPECT_FALSE(source.Complete("too late"));
  Append(source.Task(), "-after the end", log).Forget();
  EXPECT_THAT(log, testing::ElementsAre("coin-first", "coin-second", "coin-third", "coin-after the end"));
}

Task<int> ThrowAfter(Task<> start, std::exception_ptr error) {
  co_await start;
  std::rethrow_exception(error);
}

Task<int> PassOn(Task<int> task) { co_return co_await task; }

TEST(Task, PassesFailureAndCancellationOn) {
  TaskSource<> start;
  const Task<int> faulted = PassOn(ThrowAfter(start.Task(), std::make_exception_ptr(ArgumentException("bad", "it"))));
  const Task<int> cancelled = PassOn(ThrowAfter(start.Task(), std::make_exception_ptr(CancelledException())));
  EXPECT_THAT([&] { faulted.Result(); }, testing::ThrowsMessage<Exception>(testing::StrEq("Task must be complete")));

  start.Complete();
  EXPECT_TRUE(faulted.IsCompleted() && faulted.IsFaulted() && !faulted.IsCancelled());
  EXPECT_TRUE(cancelled.IsCompleted() && !cancelled.IsFaulted() && cancelled.IsCancelled());
  EXPECT_THROW(faulted.Result(), ArgumentException);
  // Reading a failure does not use it up, so the second call throws the same again.
  EXPECT_THROW(faulted.Result(), ArgumentException);
  EXPECT_THROW(cancelled.Result(), CancelledException);
}

TEST(Task, ReportsOnlyFailuresThatNobodySaw) {
  std::vector<std::string> reports;
  const UnobservedTaskHandler before = SetUnobservedTaskHandler([&](std::exception_ptr error) {
    try {
      std::rethrow_exception(error);
    } catch (const std::exception& exception) {
      reports.push_back(exception.what());
    }
  });
  TaskSource<> start;
  ThrowAfter(start.Task(), std::make_exception_ptr(Exception("forgotten"))).Forget();
  ThrowAfter(start.Task(), std::make_exception_ptr(CancelledException("cancelled"))).Forget();
  // Reported once although two tasks failed: the inner failure was seen by PassOn(), whose own
  // task nobody looks at.
  PassOn(ThrowAfter(start.Task(), std::make_exception_ptr(Exception("passed on")))).Forget();
  {
    // The block destroys this task before the old handler returns, so a wrong report would still
    // be caught.
    const Task<int> seen = ThrowAfter(start.Task(), std::make_exception_ptr(Exception("seen")));
    start.Complete();
    EXPECT_THROW(seen.Result(), Exception);
  }
  SetUnobservedTaskHandler(before);
  EXPECT_THAT(reports, testing::ElementsAre("forgotten", "passed on"));
}

Task<int> AddOne(Task<int> number) { co_return co_await number + 1; }

TEST(Task, LongChainsNeedNoStack) {
  TaskSource<int> first;
  Task<int> last = first.Task();
  // Each task awaits the one before. Resuming them through nested calls would use up the stack, so
  // the chain has to unwind step by step.
  for (int i = 0; i < 50'000; ++i) last = AddOne(last);
  first.Complete(0);
  EXPECT_EQ(last.Result(), 50'000);
}

Task<> DestroyWhenDone(Task<std::string> task, std::optional<TaskSource<std::string>>& source, std::string& result) {
  // Moves the task out of the parameter, so that after the await and the reset below this
  // coroutine no longer keeps the awaited task alive.
  std::string text = co_await std::exchange(task, Task<std::string>::FromResult(""));
  source.reset();
  result += text;
}

TEST(Task, OutlivesAnAwaiterThatDestroysAllElse) {
  std::optional<TaskSource<std::string>> source(std::in_place);
  std::string result;
  DestroyWhenDone(source->Task(), source, result).Forget();
  DestroyWhenDone(source->Task(), source, result).Forget();
  // The first awaiter destroys the source in the middle of this call, yet the second still has to
  // get its text.
  source->Complete("done ");
  EXPECT_EQ(result, "done done ");
}

Task<> Hold(std::shared_ptr<int>, Task<> task) { co_await task; }

TEST(Task, FreesParametersBeforeAnyoneHearsOfTheEnd) {
  const auto held = std::make_shared<int>();
  TaskSource<> source;
  const Task<> holder = Hold(held, source.Task());
  // Passes everything as parameters: the lambda is a temporary, and captures would be gone when
  // the coroutine resumes.
  const Task<> listener = [](Task<> task, const std::shared_ptr<int>& thing) -> Task<> {
    co_await task;
    // Hold() must have freed its copy before this awaiter resumes, which takes the count from 2 to
    // 1.
    EXPECT_EQ(thing.use_count(), 1);
  }(holder, held);
  EXPECT_EQ(held.use_count(), 2);
  source.Complete();
  EXPECT_TRUE(listener.IsCompleted());
}

TEST(Task, CannotBeWaitedForInVain) {
  Task<int> task = Task<int>::FromResult(1);
  {
    TaskSource<int> source;
    task = PassOn(source.Task());
    EXPECT_FALSE(task.IsCompleted());
  }
  // The source went away without an outcome, so the task is cancelled and nobody waits forever.
  EXPECT_TRUE(task.IsCancelled());
}

// Reads through the shared pointer without taking it, as a second coroutine reads the same one.
// The sum is atomic because the two may resume on different threads.
Task<> Count(Task<std::unique_ptr<int>> task, std::atomic<int>& sum) { sum += *co_await task; }

// Besides the sum, this test gives the thread sanitizer a chance to find races.
TEST(Task, EndsOnceWhenThreadsRace) {
  for (int round = 0; round < 50; ++round) {
    TaskSource<std::unique_ptr<int>> source;
    std::atomic<int> sum = 0;
    std::atomic<int> winners = 0;
    std::vector<std::jthread> threads;
    for (int i = 0; i < 2; ++i) {
      threads.emplace_back([&] { winners += source.Complete(std::make_unique<int>(5)); });
      threads.emplace_back([&] { Count(source.Task(), sum).Forget(); });
    }
    // Joins all threads. Whether a count began before or after the completion, it has run by now:
    // one Complete() won, and 5 was added twice.
    threads.clear();
    EXPECT_EQ(winners, 1);
    EXPECT_EQ(sum, 10);
  }
}

}  // namespace
}  // namespace platform
