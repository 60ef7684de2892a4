// A value that moves by itself for a while. It starts when it is made, takes its first step at the frame's next tween
// phase, and goes on without handles. node_tweens.h has those that move nodes.
//
//   co_await TweenValue(0.0f, 1.0f, 0.3f, [this](float fill) { Show(fill); }).SetTarget(*this).SetClock(Clock::Real);
//
// Unless told otherwise it eases out quadratically, on the scaled clock. A tween that is killed, or whose target is
// destroyed, stays where it is and ends its waits normally. What a step throws is reported and kills it.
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
  // One that has ended.
  Tween();
  // `step` is given the eased progress, and exactly 1 at the end unless a curve ends elsewhere.
  Tween(float seconds, std::function<void(float progress)> step);
  Tween(const Tween& other);
  Tween& operator=(const Tween& other);
  ~Tween();

  Tween SetEase(TweenEase ease) const;
  Tween SetClock(Clock clock) const;
  Tween SetSpeed(float factor) const;
  // What it moves: it dies with that, and KillTweensOf finds it by that.
  Tween SetTarget(const Mortal& target) const;
  // Not called for one that is killed.
  Tween OnComplete(std::function<void()> action) const;

  bool IsActive() const;
  void Kill() const;

  Task<> Wait() const;
  TaskAwaiter<void> operator co_await() const { return Wait().operator co_await(); }
  // Also dies with this object. Without suppression the wait is then cancelled.
  Task<> BindToSceneObject(Weak<const Mortal> object, bool suppressCancellation = true) const;
  // The token kills it at once and cancels the wait. One that is cancelled already leaves it running.
  Task<> WithCancellationImmediateKill(CancellationToken token) const;

  struct State;

 private:
  Ref<State> _state;
};

void KillTweensOf(const Mortal& target);

// Exact at both ends. Whole numbers are rounded.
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

// From whatever `get` says at the first step.
template <class T, class Get, class Set>
Tween TweenTo(Get get, Set set, T to, float seconds) {
  return Tween(seconds, [get, set, to, from = std::optional<T>()](float progress) mutable {
    if (!from) from = get();
    set(Blend(*from, to, progress));
  });
}

// The same for a property of a node or component, which becomes the target:
//
//   TweenTo(*_group, &CanvasGroup::Alpha, &CanvasGroup::SetAlpha, 0.0f, 0.2f)
template <class Target, class Get, class Set, class T>
Tween TweenTo(Target& target, Get get, Set set, T to, float seconds) {
  return TweenTo([&target, get] { return std::invoke(get, target); },
                 [&target, set](const T& value) { std::invoke(set, target, value); }, to, seconds)
      .SetTarget(target);
}

// A swing to 1 and back to rest that dies away. `vibrato` is turns a second, at least two in all; `elasticity`, from 0
// to 1, is how far it swings to the other side.
float Punch(float fraction, float seconds, int vibrato, float elasticity);

}  // namespace platform
