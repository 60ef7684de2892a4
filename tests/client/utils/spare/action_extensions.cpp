/*
 * Checks three ways of calling a list of handlers: one after another, until the first answer, and
 * until one disagrees. Handlers that fail or finish late show what the callers wait for and which
 * errors they log or pass on.
 */
#include "client/utils/spare/action_extensions.h"

#include "tests/support/recorded_log.h"

namespace client {
namespace {

using platform::Handlers;
using platform::Task;

TEST(SafeInvokeAsync, AwaitsEachHandlerBeforeTheNextAndSurvivesFailures) {
  platform::RecordedLog log;
  Handlers<Task<>(int)> handlers;
  platform::TaskSource<> slow;
  int heard = 0;
  handlers.Add([&](int) { return slow.Task(); }).Detach();
  handlers.Add([&](int value) { return heard = value, Task<>::CompletedTask(); }).Detach();
  // With true a failure is logged and the next handler still runs. The first handler is pending,
  // so the second has not heard the value yet.
  const Task<> all = SafeInvokeAsync(handlers, true, 7);
  EXPECT_EQ(heard, 0);
  // Failing the task resumes the call on the spot, so the second handler has run by the next line.
  slow.Fail(std::make_exception_ptr(platform::Exception("late")));
  EXPECT_EQ(heard, 7);
  EXPECT_EQ(log.Errors.size(), 1);
  // The first handler's task has already failed, and with false that failure reaches the caller.
  EXPECT_THROW(SafeInvokeAsync(handlers, false, 8).Result(), platform::Exception);
}

TEST(FirstOrDefault, PassesOverAbsentAnswersAndFailures) {
  platform::RecordedLog log;
  Handlers<std::optional<int>()> handlers;
  EXPECT_EQ(FirstOrDefault(handlers), std::nullopt);
  handlers.Add([] { return std::nullopt; }).Detach();
  handlers.Add([]() -> int { throw platform::Exception("no"); }).Detach();
  for (const int answer : {0, 1}) handlers.Add([answer] { return answer; }).Detach();
  // A returned 0 is an answer, unlike an absent value, so the search stops there and does not
  // reach 1.
  EXPECT_EQ(FirstOrDefault(handlers), 0);
  EXPECT_EQ(log.Errors.size(), 1);
}

TEST(All, NeedsEveryHandlerToAgree) {
  Handlers<Task<bool>()> handlers;
  const platform::CancellationSource cancelled;
  cancelled.Cancel();
  // With no handlers the answer is true even when cancelled; once there is one, cancellation turns
  // it to false although that handler agrees.
  EXPECT_TRUE(All(handlers, cancelled.Token()).Result());
  handlers.Add([] { return Task<bool>::FromResult(true); }).Detach();
  EXPECT_TRUE(All(handlers, {}).Result());
  EXPECT_FALSE(All(handlers, cancelled.Token()).Result());
  handlers.Add([] { return Task<bool>::FromResult(false); }).Detach();
  EXPECT_FALSE(All(handlers, {}).Result());
}

}  // namespace
}  // namespace client
