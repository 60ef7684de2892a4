// A countdown in whole seconds, for labels. If the handle is destroyed, the countdown stops without calling its
// handlers. If a handler throws, that is logged. The time for which the game was paused or the computer has slept is
// counted afterwards.
#pragma once

#include <cstddef>
#include <cstdint>
#include <functional>

#include "platform/reactive/subscription.h"

namespace client {

class [[nodiscard]] Timer {
 public:
  // Calls `onTickCallback` twice with the first value, and then in each frame in which the value has changed. The value
  // may become negative. If the time is 0, only reports the end, at once, and returns an empty handle.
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
