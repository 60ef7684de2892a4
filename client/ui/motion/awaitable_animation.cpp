/*
 * Waits for the single animation state that the template in the header has collected, and turns
 * failures into log entries so that the awaiting code continues.
 */
#include "client/ui/motion/awaitable_animation.h"

#include "client/utils/logs/crashlytics_bridge.h"
#include "platform/async/application.h"
#include "platform/async/task_extensions.h"
#include "platform/text/format.h"

namespace client {

using namespace platform;

// The parameters are taken by value because the coroutine still uses them after it has been
// suspended, when the caller's temporaries are gone.
Task<> detail::AwaitOnlyState(std::vector<Ref<SkippableStateBase>> states, std::string enumeration, std::string value,
                              std::string owner, CancellationToken token) {
  // No match and several matches are both reported, with the number found, and end the wait at
  // once.
  if (states.size() != 1) {
    co_return CrashlyticsBridge::LogException(
        Format("{0}: Amount of animations found for {1} is {2}\nThe game object that caused it is {3}\n"
               "There should only be one of each type: {4}",
               "GetAwaitableSkippableState", enumeration, states.size(), owner, value));
  }
  // The token is set before the first wait, so the state already has it if cancellation comes
  // during that frame.
  states.front()->SetCancellationToken(token);
  try {
    co_await Application::Loop().Yield(FramePhase::PostLateUpdate);
    // Cancellation is a normal way to end and isn't logged; other standard exceptions are logged
    // below and not passed on.
    co_await IgnoreCancellation(states.front()->GetTask());
  } catch (const std::exception& error) {
    CrashlyticsBridge::LogException(error);
  }
}

}  // namespace client
