// Functions for waiting on the application's loop.
#pragma once

#include <functional>
#include <memory>
#include <type_traits>
#include <vector>

#include "platform/async/application.h"

namespace client {

// Ends at once if `seconds` isn't positive. Otherwise the time is rounded down to milliseconds, and the task waits at
// least for the given phase.
platform::Task<> DelaySeconds(float seconds, bool ignoreTimeScale = false,
                              platform::FramePhase delayTiming = platform::FramePhase::Update,
                              platform::CancellationToken cancellationToken = {});
platform::Task<> DelaySeconds(float seconds, platform::CancellationToken cancellationToken);
platform::Task<> SwitchToUpdateLoop();

// These check the condition at once, and then in every frame.
platform::Task<> WaitUntil(std::function<bool()> predicate, platform::CancellationToken cancellationToken = {});
platform::Task<> WaitWhile(std::function<bool()> predicate, platform::CancellationToken cancellationToken = {});

// Returns true if the time was over first, measured in scaled time. The task itself continues then.
platform::Task<bool> AwaitWithTimeLimit(platform::Task<> task, float timeLimitInSeconds, bool logIfTimeout = true);

// Returns true as soon as one task does. Throws if a task fails before that. The token cancels it.
platform::Task<bool> AnyTaskReturnsTrue(std::vector<platform::Task<bool>> tasks,
                                        platform::CancellationToken cancellationToken);

// Only the first call of the callback counts. If the callback is destroyed without a call, the task is cancelled.
template <class Result>
platform::Task<Result> CallbackToAsync(const std::function<void(std::function<void(Result)>)>& target) {
  const auto source = std::make_shared<platform::TaskSource<Result>>();
  try {
    target([source](Result result) { source->Complete(std::move(result)); });
  } catch (...) {
    source->Fail(std::current_exception());
  }
  return source->Task();
}

// May be called on any thread. If the caller wasn't on the loop, it continues on a worker thread, even after a failure.
template <class Action>
platform::Task<std::invoke_result_t<Action&>> ExecuteOnMainThreadAndReturnToPreviousContext(Action action) {
  using Result = std::invoke_result_t<Action&>;
  platform::MainLoop& loop = platform::Application::Loop();
  const bool wasOnLoop = loop.IsOnLoop();
  co_await loop.SwitchToLoop();
  const platform::Task<Result> outcome = [](Action call) -> platform::Task<Result> {
    co_return call();
  }(std::move(action));
  if (!wasOnLoop) co_await loop.SwitchToWorker();
  co_return outcome.Result();
}

}  // namespace client
