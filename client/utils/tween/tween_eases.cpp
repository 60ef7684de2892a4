/*
 * Computes eased values between a start and an end. TweenEases picks an EasingFunction, and
 * calling that blends the two ends by a share that comes from the formulas here for linear and
 * spring, and from the platform for the others. clerp and punch stand apart and take no part in
 * this choice.
 */
#include "client/utils/tween/tween_eases.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "platform/core/log.h"
#include "platform/motion/ease.h"

namespace client {
namespace {

constexpr float HalfTurn = std::numbers::pi_v<float>;

float Spring(float v) {
  return (std::sin(v * HalfTurn * (0.2f + 2.5f * v * v * v)) * std::pow(1 - v, 2.2f) + v) * (1 + 1.2f * (1 - v));
}

// Both enumerations contain the same eases in the same order, except that this one also has `linear` and `spring` in
// the middle.
platform::Ease StandardEase(EaseType type) {
  const bool isEarly = type < EaseType::linear;
  // Counts from the first ease of the same part: easeOutBounce is 24 and easeInBounce is 23, so
  // the place is 1, the one after InBounce.
  const int place = static_cast<int>(type) - static_cast<int>(isEarly ? EaseType::easeInQuad : EaseType::easeInBounce);
  return static_cast<platform::Ease>(static_cast<int>(isEarly ? platform::Ease::InQuad : platform::Ease::InBounce) +
                                     place);
}

}  // namespace

float EasingFunction::operator()(float start, float end, float value) const {
  // Spring needs the limit, because a fraction above 1 would give pow a negative base and so NaN.
  const float clamped = std::clamp(value, 0.0f, 1.0f);
  if (_type == EaseType::linear) return start + (end - start) * clamped;
  if (_type == EaseType::spring) return start + (end - start) * Spring(clamped);
  return start + (end - start) * platform::Evaluate(StandardEase(_type), value);
}

EasingFunction TweenEases::GetEasingFunction(EaseType easeType) {
  if (easeType != EaseType::punch && !platform::NameOf(easeType).empty()) return EasingFunction(easeType);
  platform::Log::Warning("Attempted to get null tween type");
  return EasingFunction(EaseType::linear);
}

float TweenEases::clerp(float start, float end, float value) {
  const float change = end - start;
  // From 350 to 10, the change is -340, so this adds 20 * value and ends at 370.
  if (change < -180) return start + (360 - start + end) * value;
  if (change > 180) return start - (360 - end + start) * value;
  return start + change * value;
}

float TweenEases::punch(float amplitude, float value) {
  // At 1, the formula alone would still leave about 0.0008 of the amplitude.
  if (value == 0 || value == 1) return 0;
  return amplitude * std::exp2(-10 * value) * std::sin(value * 2 * HalfTurn / 0.3f);
}

}  // namespace client
