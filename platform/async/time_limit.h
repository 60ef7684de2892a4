// Tokens that are cancelled by other tokens, or after some time on the main loop's clock.
//
//   const TimeLimit limit(loop, 5s, callersToken);
//   co_await web.Send(request, limit.Token());
//
// Both classes work only until they are destroyed. After that, their tokens don't change any more.
#pragma once

#include <chrono>
#include <initializer_list>
#include <vector>

#include "platform/async/cancellation.h"

namespace platform {

class MainLoop;
class TimeSpan;

// Cancelled as soon as one of the given tokens is. Cancelling it doesn't affect those tokens.
class LinkedCancellation {
 public:
  explicit LinkedCancellation(std::initializer_list<CancellationToken> tokens);

  CancellationToken Token() const { return _source.Token(); }
  void Cancel() const { _source.Cancel(); }

 private:
  CancellationSource _source;
  std::vector<CancellationRegistration> _links;
};

// Cancelled when the time is over, or when `outer` is. Must be created on the loop's thread.
class TimeLimit {
 public:
  TimeLimit(MainLoop& loop, std::chrono::nanoseconds limit, CancellationToken outer = {});
  TimeLimit(const TimeLimit&) = delete;
  TimeLimit& operator=(const TimeLimit&) = delete;
  ~TimeLimit();

  CancellationToken Token() const { return _cancellation.Token(); }

 private:
  CancellationSource _timeIsUp;
  CancellationSource _noLongerNeeded;
  LinkedCancellation _cancellation;
};

// For the loop's waits. Limited to one century.
std::chrono::nanoseconds ToDuration(TimeSpan span);

}  // namespace platform
