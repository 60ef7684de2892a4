/*
 * Moves a value through an ease from start to end, frame by frame, and hands it to a callback. The
 * routines for whole numbers, rotations, pulses and fades all lead to the float Tween, whose
 * callback they wrap or which they run several times. The Task versions have loops of their own,
 * because they also watch a cancellation token and the scope in which they run. Each of these
 * loops starts only with a callback and a finite, positive time.
 */
#include "client/utils/tween/fast_tween.h"

#include <cmath>

#include "client/utils/logs/crashlytics_bridge.h"
#include "platform/async/application.h"
#include "platform/core/log.h"
#include "platform/ui/graphic.h"

namespace client {

using platform::Application;
using platform::Routine;
using platform::Task;
using platform::Vector3;

namespace {

bool IsWorthTweening(bool hasCallback, float time) {
  // Written as a negation so that NaN is refused too. An infinite time would keep the fraction at
  // 0 for ever.
  if (!hasCallback || !(time > 0)) return false;
  if (std::isinf(time)) platform::Log::Warning("Attempted to tween with positive infinity time!");
  return !std::isinf(time);
}

// Stops here, because the things that the callbacks move don't exist any more.
void EndIfScopeClosed() {
  if (platform::Lifetime::Current()->IsClosed()) throw platform::ScopeClosed();
}

Routine Swell(platform::Weak<platform::Node> node, int amount, float duration, float targetScale,
              std::function<void(float)> alongside) {
  const Vector3 target = node->LocalScale() * targetScale;
  const auto show = [&](float t) {
    node->SetLocalScale(platform::Lerp(Vector3(1, 1, 1), target, t));
    if (alongside) alongside(t);
  };
  for (int i = 0; i < amount; ++i) co_yield FastTween::Pulsate(0, 1, duration, show);
}

}  // namespace

float FastTween::GetDeltaTime(bool ignoreTimeScale) {
  return Application::Loop().DeltaSeconds(ignoreTimeScale ? platform::Clock::Real : platform::Clock::Scaled);
}

Routine FastTween::Tween(float from, float to, float time, Progress<float> progressCallback, EaseType easeType,
                         Completion completeCallback, bool ignoreTimeScale) {
  if (!IsWorthTweening(progressCallback || completeCallback, time)) co_return;
  const EasingFunction ease = TweenEases::GetEasingFunction(easeType);
  // A frame's time is added after waiting for it, so the first fraction is 0. With a time of 0.1
  // and frames of 0.04 seconds, the fractions are 0, 0.4 and 0.8, and then the exact end follows.
  for (float elapsed = 0; elapsed < time; elapsed += GetDeltaTime(ignoreTimeScale)) {
    if (progressCallback) progressCallback(ease(from, to, elapsed / time));
    co_yield platform::NextFrame();
  }
  if (progressCallback) progressCallback(to);
  if (completeCallback) completeCallback();
}

Routine FastTween::Tween(std::int32_t from, std::int32_t to, float time, Progress<std::int32_t> progressCallback,
                         EaseType easeType, Completion completeCallback) {
  Progress<float> whole;
  if (progressCallback) {
    whole = [progressCallback, last = -1](float value) mutable {
      // The cast cuts off fractions, so 2.9 still counts as 2. The limits are applied as double,
      // because float can't hold INT32_MAX, and a cast beyond the range is undefined.
      const auto number = static_cast<std::int32_t>(std::clamp<double>(value, INT32_MIN, INT32_MAX));
      if (std::exchange(last, number) != number) progressCallback(number);
    };
  }
  return Tween(static_cast<float>(from), static_cast<float>(to), time, std::move(whole), easeType,
               std::move(completeCallback));
}

Routine FastTween::TweenRotation(Vector3 from, Vector3 to, float time, Progress<Vector3> progressCallback,
                                 EaseType easeType, Completion completeCallback) {
  const Vector3 turn = to - from;
  // The remainder lies between -180 and 180. From 350 to 10, the turn of -340 becomes 20, so the
  // tween ends at 370, which is the same angle as 10.
  const Vector3 shortest(std::remainder(turn.X, 360.0f), std::remainder(turn.Y, 360.0f),
                         std::remainder(turn.Z, 360.0f));
  return Tween(from, from + shortest, time, std::move(progressCallback), easeType, std::move(completeCallback));
}

Routine FastTween::Pulsate(float from, float to, float totalTime, Progress<float> progressCallback, EaseType easeType,
                           float pulsationRatio, bool ignoreTimeScale) {
  // With a ratio of 0.25 and 2 seconds, going there takes 0.5 and coming back 1.5. With 0 or 1,
  // one part has no time and is skipped.
  const float there = totalTime * pulsationRatio;
  co_yield Tween(from, to, there, progressCallback, easeType, nullptr, ignoreTimeScale);
  co_yield Tween(to, from, totalTime - there, progressCallback, easeType, nullptr, ignoreTimeScale);
}

Routine FastTween::Pulsate(float from, float to, float totalTime, int puslationAmount, Progress<float> progressCallback,
                           EaseType easeType, float pulsationRatio, bool ignoreTimeScale) {
  for (int i = 0; i < puslationAmount; ++i) {
    co_yield Pulsate(from, to, totalTime / static_cast<float>(puslationAmount), progressCallback, easeType,
                     pulsationRatio, ignoreTimeScale);
  }
}

Routine FastTween::FadeUiImage(platform::Weak<platform::Graphic> image, float from, float to, float time,
                               EaseType easeType, Completion completeCallback, bool ignoreTimescale) {
  // The colour is read once, so a colour that is set elsewhere during the fade is overwritten by
  // the next step.
  const auto show = [image, color = image->Color()](float alpha) { image->SetColor(color.WithAlpha(alpha)); };
  co_yield Tween(from, to, time, show, easeType, std::move(completeCallback), ignoreTimescale);
}

Routine FastTween::WaitForUnscaledSeconds(float time) {
  if (time > 0) co_yield platform::WaitForSeconds{time, platform::Clock::Real};
}

Task<> FastTween::TweenAsync(float from, float to, float time, Progress<float> progressCallback, EaseType easeType,
                             Completion completeCallback, bool ignoreTimeScale,
                             platform::CancellationToken cancellationToken) {
  if (!IsWorthTweening(progressCallback || completeCallback, time)) co_return;
  const EasingFunction ease = TweenEases::GetEasingFunction(easeType);
  for (float elapsed = 0; elapsed < time && !cancellationToken.IsCancelled();
       elapsed += GetDeltaTime(ignoreTimeScale)) {
    try {
      if (progressCallback) progressCallback(ease(from, to, elapsed / time));
    } catch (const std::exception& error) {
      // The loop ends here, but the end value and the completion still follow below. They are
      // outside the try, so a failure there leaves the task.
      CrashlyticsBridge::LogException(error);
      break;
    }
    co_await Application::Loop().NextFrame();
    // Checked right after the wait, before a callback can touch anything. It is outside the try,
    // so ScopeClosed leaves the task and no end is reported.
    EndIfScopeClosed();
  }
  // Cancelling skips both the end value and completeCallback. If the token is cancelled before the
  // start, nothing at all is reported.
  if (cancellationToken.IsCancelled()) co_return;
  if (progressCallback) progressCallback(to);
  if (completeCallback) completeCallback();
}

Task<> FastTween::TweenAsyncLong(double from, double to, float time, Progress<double> progressCallback,
                                 Completion completeCallback, bool ignoreTimeScale,
                                 platform::CancellationToken cancellationToken) {
  if (!IsWorthTweening(progressCallback || completeCallback, time)) co_return;
  for (float elapsed = 0; elapsed < time && !cancellationToken.IsCancelled();
       elapsed += GetDeltaTime(ignoreTimeScale)) {
    const double p = elapsed / time;
    // Blends in double, because float holds whole numbers exactly only up to 2^24. From 0 to 1000,
    // a fraction of 0.25 gives 250.
    if (progressCallback) progressCallback(from * (1 - p) + to * p);
    co_await Application::Loop().NextFrame();
    EndIfScopeClosed();
  }
  // Reached after a cancellation too, unlike in TweenAsync, so completeCallback also runs then.
  if (progressCallback) progressCallback(to);
  if (completeCallback) completeCallback();
}

// The node is looked up at the call itself, so the text must exist then. The colour follows the
// pulse from white at 0 to red at 1 and back, whatever it was before.
Routine FastTweenUtil::PulsateText(platform::Weak<platform::Graphic> text, int pulsationAmount, float pulsationDuration,
                                   float targetScale) {
  return Swell(text->GetNode(), pulsationAmount, pulsationDuration, targetScale,
               [text](float t) { text->SetColor({1, 1 - t, 1 - t, 1}); });
}

Routine FastTweenUtil::PulsateObject(platform::Weak<platform::Node> node, int pulsationAmount, float pulsationDuration,
                                     float targetScale) {
  return Swell(std::move(node), pulsationAmount, pulsationDuration, targetScale, nullptr);
}

}  // namespace client
