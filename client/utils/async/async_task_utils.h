// The client's everyday waits, on the application's loop.
#pragma once

#include <functional>
#include <memory>
#include <type_traits>
#include <vector>

#include "platform/async/application.h"

namespace client {

// Zero or less is over at once; anything else is cut to whole milliseconds, and waits at least for its phase.
platform::Task<> DelaySeconds(float seconds, bool ignoreTimeScale = false,
                              platform::FramePhase delayTiming = platform::FramePhase::Update,
                              platform::CancellationToken cancellationToken = {});
platform::Task<> DelaySeconds(float seconds, platform::CancellationToken cancellationToken);
platform::Task<> SwitchToUpdateLoop();

// These ask at once, and then in every frame.
platform::Task<> WaitUntil(std::function<bool()> predicate, platform::CancellationToken cancellationToken = {});
platform::Task<> WaitWhile(std::function<bool()> predicate, platform::CancellationToken cancellationToken = {});

// True when the time, on the scaled clock, ran out first. The task then goes on alone.
platform::Task<bool> AwaitWithTimeLimit(platform::Task<> task, float timeLimitInSeconds, bool logIfTimeout = true);

// True as soon as one is. It fails with the first to fail, and is cancelled by the token.
platform::Task<bool> AnyTaskReturnsTrue(std::vector<platform::Task<bool>> tasks,
                                        platform::CancellationToken cancellationToken);

// The first call of the callback counts. If it is dropped uncalled, the task is cancelled.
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

// From any thread. A caller that was not on the loop goes on, also to hear of a failure, on a worker.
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
