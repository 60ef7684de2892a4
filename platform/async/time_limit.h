// Tokens that are cancelled by other tokens, or by the main loop's clock.
//
//   const TimeLimit limit(loop, 5s, callersToken);
//   co_await web.Send(request, limit.Token());
//
// Both kinds work for as long as they live; a token that outlives them stays as it is.
#pragma once

#include <chrono>
#include <initializer_list>
#include <vector>

#include "platform/async/cancellation.h"

namespace platform {

class MainLoop;
class TimeSpan;

// Cancelled as soon as one of the tokens is. Cancelling it leaves them alone.
class LinkedCancellation {
 public:
  explicit LinkedCancellation(std::initializer_list<CancellationToken> tokens);

  CancellationToken Token() const { return _source.Token(); }
  void Cancel() const { _source.Cancel(); }

 private:
  CancellationSource _source;
  std::vector<CancellationRegistration> _links;
};

// Cancelled when the time is up, or with `outer`. Made on the loop's thread.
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

// For the loop's waits. More than a century counts as a century.
std::chrono::nanoseconds ToDuration(TimeSpan span);

}  // namespace platform
