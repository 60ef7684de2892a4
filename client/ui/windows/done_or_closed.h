// For a popup that has something to give, and nothing to say after that: it goes by itself, which saves the player a
// tap.
#pragma once

#include "client/utils/async/pause.h"
#include "platform/async/task_extensions.h"

namespace client {

// Ends as soon as the player has closed the popup, or a moment after it has given all, to let them see what comes next.
inline platform::Task<> DoneOrClosed(platform::Task<> done, platform::Task<> closed) {
  constexpr float SecondsToLook = 0.8f;
  if (co_await platform::WhenAny({done, closed}) == 0) co_await platform::WhenAny({Pause(SecondsToLook), closed});
}

}  // namespace client
