/*
 * Builds cancellation out of callbacks and a delay. Each given token gets a callback that cancels
 * the linked source, and TimeLimit links its own timer source with the caller's token. Destroying
 * a TimeLimit cancels the delay's token.
 */
#include "platform/async/time_limit.h"

#include <algorithm>

#include "platform/async/main_loop.h"
#include "platform/core/date_time.h"

namespace platform {

namespace {

Task<> CancelAfterWait(Task<> wait, CancellationSource source) {
  co_await wait;
  source.Cancel();
}

}  // namespace

LinkedCancellation::LinkedCancellation(std::initializer_list<CancellationToken> tokens) {
  for (const CancellationToken& token : tokens) {
    _links.push_back(token.OnCancelled([source = _source] { source.Cancel(); }));
  }
}

TimeLimit::TimeLimit(MainLoop& loop, std::chrono::nanoseconds limit, CancellationToken outer)
    : _cancellation({_timeIsUp.Token(), std::move(outer)}) {
  CancelAfterWait(loop.Delay(limit, _noLongerNeeded.Token()), _timeIsUp).Forget();
}

TimeLimit::~TimeLimit() { _noLongerNeeded.Cancel(); }

std::chrono::nanoseconds ToDuration(TimeSpan span) {
  constexpr TimeSpan century = TimeSpan::FromDays(36'525);
  // Clamped before the multiplication: a century is about 3.16e18 ns, which fits into 64 bits, but
  // the longest spans would overflow.
  return std::chrono::nanoseconds(std::clamp(span, -century, century).Ticks() * 100);
}

}  // namespace platform
