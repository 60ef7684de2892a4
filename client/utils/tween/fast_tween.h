// Drives a value from a start to an end, a step a frame, without a tween object. The first value is reported at once
// and the last is exactly the end. With no time, nothing is reported and nothing completes.
#pragma once

#include <algorithm>
#include <cstdint>
#include <functional>

#include "client/utils/tween/tween_eases.h"
#include "platform/drawing/color.h"
#include "platform/drawing/geometry.h"
#include "platform/scene/routine.h"

namespace platform {
class Graphic;
class Node;
}  // namespace platform

namespace client {

class FastTween {
 public:
  template <class T>
  using Progress = std::type_identity_t<std::function<void(T)>>;
  using Completion = std::function<void()>;

  static platform::Routine Tween(float from, float to, float time, Progress<float> progressCallback,
                                 EaseType easeType = EaseType::linear, Completion completeCallback = nullptr,
                                 bool ignoreTimeScale = false);
  // Reports only changes, counting from -1.
  static platform::Routine Tween(std::int32_t from, std::int32_t to, float time,
                                 Progress<std::int32_t> progressCallback, EaseType easeType = EaseType::linear,
                                 Completion completeCallback = nullptr);
  // Vectors and colours, which never overshoot.
  template <class T>
    requires std::is_class_v<T>
  static platform::Routine Tween(T from, T to, float time, Progress<T> progressCallback,
                                 EaseType easeType = EaseType::linear, Completion completeCallback = nullptr) {
    Progress<float> blend;
    if (progressCallback)
      blend = [=](float p) { progressCallback(platform::Lerp(from, to, std::clamp(p, 0.0f, 1.0f))); };
    return Tween(0.0f, 1.0f, time, std::move(blend), easeType, std::move(completeCallback));
  }
  // Each angle the short way round.
  static platform::Routine TweenRotation(platform::Vector3 from, platform::Vector3 to, float time,
                                         Progress<platform::Vector3> progressCallback,
                                         EaseType easeType = EaseType::linear, Completion completeCallback = nullptr);

  // There and back; the ratio is the way there's share of the time.
  static platform::Routine Pulsate(float from, float to, float totalTime, Progress<float> progressCallback,
                                   EaseType easeType = EaseType::linear, float pulsationRatio = 0.5f,
                                   bool ignoreTimeScale = false);
  static platform::Routine Pulsate(float from, float to, float totalTime, int puslationAmount,
                                   Progress<float> progressCallback, EaseType easeType = EaseType::linear,
                                   float pulsationRatio = 0.5f, bool ignoreTimeScale = false);
  static platform::Routine FadeUiImage(platform::Weak<platform::Graphic> image, float from = 1, float to = 0,
                                       float time = 1, EaseType easeType = EaseType::linear,
                                       Completion completeCallback = nullptr, bool ignoreTimescale = false);
  static platform::Routine WaitForUnscaledSeconds(float time);

  // Cancelled, it stops where it is and succeeds. A step that fails is reported, and it jumps to the end.
  static platform::Task<> TweenAsync(float from, float to, float time, Progress<float> progressCallback,
                                     EaseType easeType = EaseType::linear, Completion completeCallback = nullptr,
                                     bool ignoreTimeScale = false, platform::CancellationToken cancellationToken = {});
  // Linear. Cancelled, it jumps to the end.
  static platform::Task<> TweenAsyncLong(double from, double to, float time, Progress<double> progressCallback,
                                         Completion completeCallback = nullptr, bool ignoreTimeScale = false,
                                         platform::CancellationToken cancellationToken = {});

  static float GetDeltaTime(bool ignoreTimeScale);
};

// Both leave their target at scale 1; the text flushes red and is left white.
class FastTweenUtil {
 public:
  static constexpr int DefaultPulsationAmount = 2;
  static constexpr float DefaultPuslationDuration = 0.2f;
  static constexpr float DefaultTargetScale = 1.1f;

  static platform::Routine PulsateText(platform::Weak<platform::Graphic> text,
                                       int pulsationAmount = DefaultPulsationAmount,
                                       float pulsationDuration = DefaultPuslationDuration,
                                       float targetScale = DefaultTargetScale);
  static platform::Routine PulsateObject(platform::Weak<platform::Node> node,
                                         int pulsationAmount = DefaultPulsationAmount,
                                         float pulsationDuration = DefaultPuslationDuration,
                                         float targetScale = DefaultTargetScale);
};

}  // namespace client
