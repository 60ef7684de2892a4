// Changes a value from a start to an end, one step in each frame, without creating a tween object. The first value is
// reported at once, and the last one is exactly the end. If the time is 0, nothing is reported, not even the end.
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
  // Reports only changed values, and assumes -1 before the first.
  static platform::Routine Tween(std::int32_t from, std::int32_t to, float time,
                                 Progress<std::int32_t> progressCallback, EaseType easeType = EaseType::linear,
                                 Completion completeCallback = nullptr);
  // For vectors and colours. The values never go beyond the end.
  template <class T>
    requires std::is_class_v<T>
  static platform::Routine Tween(T from, T to, float time, Progress<T> progressCallback,
                                 EaseType easeType = EaseType::linear, Completion completeCallback = nullptr) {
    Progress<float> blend;
    if (progressCallback)
      blend = [=](float p) { progressCallback(platform::Lerp(from, to, std::clamp(p, 0.0f, 1.0f))); };
    return Tween(0.0f, 1.0f, time, std::move(blend), easeType, std::move(completeCallback));
  }
  // Turns each angle in the shorter direction.
  static platform::Routine TweenRotation(platform::Vector3 from, platform::Vector3 to, float time,
                                         Progress<platform::Vector3> progressCallback,
                                         EaseType easeType = EaseType::linear, Completion completeCallback = nullptr);

  // Goes to the end and back. The ratio is the first part's share of the time.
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

  // If it is cancelled, it stops where it is and succeeds. If a step fails, that is reported, and the end is set at
  // once.
  static platform::Task<> TweenAsync(float from, float to, float time, Progress<float> progressCallback,
                                     EaseType easeType = EaseType::linear, Completion completeCallback = nullptr,
                                     bool ignoreTimeScale = false, platform::CancellationToken cancellationToken = {});
  // Linear. If it is cancelled, the end is set at once.
  static platform::Task<> TweenAsyncLong(double from, double to, float time, Progress<double> progressCallback,
                                         Completion completeCallback = nullptr, bool ignoreTimeScale = false,
                                         platform::CancellationToken cancellationToken = {});

  static float GetDeltaTime(bool ignoreTimeScale);
};

// Both end with the scale 1. The text becomes red for a moment, and is white afterwards.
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
