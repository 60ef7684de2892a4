// A countdown in whole seconds, for labels. Dropping the handle stops it, without a word to its handlers; what those
// throw is logged. It catches up on the time for which the application was paused.
#pragma once

#include <cstddef>
#include <cstdint>
#include <functional>

#include "platform/reactive/subscription.h"

namespace client {

class [[nodiscard]] Timer {
 public:
  // Ticks twice with the starting value, then once in each frame in which it has gone down, perhaps to below 0.
  // Without time it only completes, at once, and the handle is empty.
  static Timer StartNewTimer(std::int32_t remainingTimeSeconds, std::function<void(std::int32_t)> onTickCallback,
                             bool ignoreTimescale = false, std::function<void()> onCompleteCallback = nullptr);
  static std::size_t RunningTimers();

  Timer() = default;

  explicit operator bool() const { return static_cast<bool>(_running); }
  std::int32_t RemainingTime() const;
  bool Finished() const { return RemainingTime() < 1; }

  void Dispose() { _running.Dispose(); }
  void AddTo(platform::DisposalList& list) && { std::move(_running).AddTo(list); }

  struct Countdown;

 private:
  platform::Ref<Countdown> _countdown;
  platform::Subscription _running;
};

}  // namespace client
