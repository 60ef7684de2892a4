// The eases of FastTween, as functions of (start, end, fraction). Only `linear` and `spring` limit the fraction to
// 0..1.
#pragma once

#include <cstdint>

#include "platform/core/enumeration.h"

namespace client {

// The numbers are stored in assets.
// clang-format off
enum class EaseType : std::int32_t {
  easeInQuad, easeOutQuad, easeInOutQuad,           easeInCubic, easeOutCubic, easeInOutCubic,
  easeInQuart, easeOutQuart, easeInOutQuart,        easeInQuint, easeOutQuint, easeInOutQuint,
  easeInSine, easeOutSine, easeInOutSine,           easeInExpo, easeOutExpo, easeInOutExpo,
  easeInCirc, easeOutCirc, easeInOutCirc,           linear, spring,
  easeInBounce, easeOutBounce, easeInOutBounce,     easeInBack, easeOutBack, easeInOutBack,
  easeInElastic, easeOutElastic, easeInOutElastic,  punch,
};
// clang-format on
constexpr auto ValuesOf(EaseType) {
  using enum EaseType;
  return platform::Enumeration<
      easeInQuad, easeOutQuad, easeInOutQuad, easeInCubic, easeOutCubic, easeInOutCubic, easeInQuart, easeOutQuart,
      easeInOutQuart, easeInQuint, easeOutQuint, easeInOutQuint, easeInSine, easeOutSine, easeInOutSine, easeInExpo,
      easeOutExpo, easeInOutExpo, easeInCirc, easeOutCirc, easeInOutCirc, linear, spring, easeInBounce, easeOutBounce,
      easeInOutBounce, easeInBack, easeOutBack, easeInOutBack, easeInElastic, easeOutElastic, easeInOutElastic, punch>;
}

class EasingFunction {
 public:
  float operator()(float start, float end, float value) const;

 private:
  friend class TweenEases;
  explicit EasingFunction(EaseType type) : _type(type) {}

  EaseType _type;
};

class TweenEases {
 public:
  // If there is none, for `punch` or an unknown number, logs a warning and returns the linear one.
  static EasingFunction GetEasingFunction(EaseType easeType);

  // For angles in degrees. Turns in the shorter direction.
  static float clerp(float start, float end, float value);
  static float punch(float amplitude, float value);
};

}  // namespace client
