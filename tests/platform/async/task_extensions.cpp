/*
 * Combines tasks, filters their cancellation and blocks on them, then sorts each end into success,
 * fault or cancellation. The tests go through tables of cases: they wrap unfinished sources, end
 * these in a chosen way and compare the outcome of the wrapper.
 */
#include "platform/async/task_extensions.h"

#include <thread>

namespace platform {
namespace {

enum class Outcome { Success, Fault, Cancellation };
using enum Outcome;

Outcome OutcomeOf(const Task<>& task) {
  // Result() of an unfinished task throws an Exception as well, which would otherwise pass for a
  // fault.
  EXPECT_TRUE(task.IsCompleted());
  try {
    task.Result();
    return Success;
  } catch (const CancelledException&) {
    return Cancellation;
  } catch (const Exception&) {
    return Fault;
  }
}

void End(TaskSource<int>& source, Outcome outcome) {
  if (outcome == Success) source.Complete(7);
  if (outcome == Fault) source.Fail(std::make_exception_ptr(Exception("failed")));
  if (outcome == Cancellation) source.Cancel();
}

TEST(TaskExtensions, WhenAllWaitsForAllAndPrefersFailures) {
  struct Case {
    Outcome First, Second, Expected;
  };
  for (const Case& c : {Case{Success, Success, Success}, Case{Cancellation, Success, Cancellation},
                        Case{Cancellation, Fault, Fault}, Case{Fault, Cancellation, Fault}}) {
    TaskSource<int> first, second;
    const Task<> all = WhenAll({first.Task(), Task<>::CompletedTask(), second.Task()});
    // Ends the later task first, so the outcome must depend neither on the order of the list nor
    // on the order of the ends. A fault wins over a cancellation either way.
    End(second, c.Second);
    EXPECT_FALSE(all.IsCompleted());
    End(first, c.First);
    EXPECT_EQ(OutcomeOf(all), c.Expected);
  }
  EXPECT_EQ(OutcomeOf(WhenAll({})), Success);
}

TEST(TaskExtensions, WhenAnyNamesTheFirstToEnd) {
  TaskSource<int> slow, quick;
  const Task<std::size_t> any = WhenAny({slow.Task(), quick.Task()});
  EXPECT_FALSE(any.IsCompleted());
  quick.Cancel();
  slow.Complete(1);
  // A cancelled task counts as ended, so index 1 wins over the later success.
  EXPECT_EQ(any.Result(), 1u);
  // With both already ended, the one listed first is named.
  EXPECT_EQ(WhenAny({slow.Task(), quick.Task()}).Result(), 0u);
  EXPECT_THROW(WhenAny({}).Result(), ArgumentException);
}

TEST(TaskExtensions, IgnoreCancellationAsksTheTokenWhenTheTaskEnds) {
  struct Case {
    Outcome Ends;
    bool IsTokenCancelled;
    Outcome WithToken, WithoutToken;
  };
  for (const Case& c : {Case{Success, true, Success, Success}, Case{Fault, true, Fault, Fault},
                        Case{Cancellation, true, Success, Success}, Case{Cancellation, false, Cancellation, Success}}) {
    TaskSource<int> source;
    const CancellationSource cancellation;
    const Task<int> withToken = IgnoreCancellation(source.Task(), cancellation.Token());
    const Task<int> withoutToken = IgnoreCancellation(source.Task());
    // Converted to a task without a result, which goes through the variant that returns nothing.
    const Task<> withoutResult = IgnoreCancellation(Task<>(source.Task()), cancellation.Token());
    // Cancelled only after the wrappers exist, so a token read at the time of the call would give
    // the wrong answer.
    if (c.IsTokenCancelled) cancellation.Cancel();
    End(source, c.Ends);
    EXPECT_EQ(OutcomeOf(withToken), c.WithToken);
    EXPECT_EQ(OutcomeOf(withoutResult), c.WithToken);
    EXPECT_EQ(OutcomeOf(withoutToken), c.WithoutToken);
    // A swallowed cancellation yields the default 0, which the 7 of a real success sets apart.
    if (c.WithoutToken == Success) EXPECT_EQ(withoutToken.Result(), c.Ends == Success ? 7 : 0);
  }
}

TEST(TaskExtensions, WaitsForAnotherThread) {
  TaskSource<int> source;
  const Task<int> task = source.Task();
  // No loop runs here: the call below has to block until this thread fails the task, then rethrow
  // on the waiting side.
  const std::jthread thread([&] { source.Fail(std::make_exception_ptr(ArgumentException("bad", "it"))); });
  EXPECT_THROW(WaitIfNeccessary(task), ArgumentException);
}

}  // namespace
}  // namespace platform
