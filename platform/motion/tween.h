// Changes a value over time. A tween starts when it is created, takes its first step in the next tween phase of a
// frame, and continues even if all handles are destroyed. node_tweens.h contains tweens that move nodes.
//
//   co_await TweenValue(0.0f, 1.0f, 0.3f, [this](float fill) { Show(fill); }).SetTarget(*this).SetClock(Clock::Real);
//
// The defaults are the ease OutQuad and the scaled clock. If a tween is killed, or if its target is destroyed, the
// value stays as it is, and waits for the tween end normally. If a step throws, that is reported and the tween is
// killed.
#pragma once

#include <cmath>
#include <cstdint>
#include <functional>
#include <optional>
#include <type_traits>

#include "platform/async/main_loop.h"
#include "platform/core/weak.h"
#include "platform/motion/ease.h"

namespace platform {

class Tween {
 public:
  // Creates a tween that has already ended.
  Tween();
  // `step` gets the eased progress. At the end it gets exactly 1, unless the curve ends at another value.
  Tween(float seconds, std::function<void(float progress)> step);
  Tween(const Tween& other);
  Tween& operator=(const Tween& other);
  ~Tween();

  Tween SetEase(TweenEase ease) const;
  Tween SetClock(Clock clock) const;
  Tween SetSpeed(float factor) const;
  // The object that the tween changes. The tween is killed when the target is destroyed, and KillTweensOf finds it by
  // its target.
  Tween SetTarget(const Mortal& target) const;
  // Not called if the tween is killed.
  Tween OnComplete(std::function<void()> action) const;

  bool IsActive() const;
  void Kill() const;

  Task<> Wait() const;
  TaskAwaiter<void> operator co_await() const { return Wait().operator co_await(); }
  // The tween is also killed when this object is destroyed. The wait is then cancelled if `suppressCancellation` is
  // false.
  Task<> BindToSceneObject(Weak<const Mortal> object, bool suppressCancellation = true) const;
  // When the token is cancelled, the tween is killed at once and the wait is cancelled. If the token is already
  // cancelled, the tween continues.
  Task<> WithCancellationImmediateKill(CancellationToken token) const;

  struct State;

 private:
  Ref<State> _state;
};

void KillTweensOf(const Mortal& target);

// Returns exactly `from` and `to` at the ends. Whole numbers are rounded.
template <class T>
T Blend(const T& from, const T& to, float progress) {
  if (progress == 1) return to;
  if constexpr (std::is_integral_v<T>) {
    const long double distance = static_cast<long double>(to) - static_cast<long double>(from);
    return static_cast<T>(std::llround(static_cast<long double>(from) + distance * progress));
  } else if constexpr (std::is_floating_point_v<T>) {
    return from + (to - from) * progress;
  } else {
    return Lerp(from, to, progress);
  }
}

template <class T, class Set>
Tween TweenValue(T from, T to, float seconds, Set set) {
  return Tween(seconds, [from, to, set](float progress) mutable { set(Blend(from, to, progress)); });
}

// Starts with the value that `get` returns at the first step.
template <class T, class Get, class Set>
Tween TweenTo(Get get, Set set, T to, float seconds) {
  return Tween(seconds, [get, set, to, from = std::optional<T>()](float progress) mutable {
    if (!from) from = get();
    set(Blend(*from, to, progress));
  });
}

// The same for a property of a node or component, which becomes the tween's target:
//
//   TweenTo(*_group, &CanvasGroup::Alpha, &CanvasGroup::SetAlpha, 0.0f, 0.2f)
template <class Target, class Get, class Set, class T>
Tween TweenTo(Target& target, Get get, Set set, T to, float seconds) {
  return TweenTo([&target, get] { return std::invoke(get, target); },
                 [&target, set](const T& value) { std::invoke(set, target, value); }, to, seconds)
      .SetTarget(target);
}

// A swing to 1 and back to 0 that gets weaker. `vibrato` is the number of swings per second; there are at least two
// swings. `elasticity`, from 0 to 1, is how far it swings to the other side.
float Punch(float fraction, float seconds, int vibrato, float elasticity);

}  // namespace platform
