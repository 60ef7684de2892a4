/*
 * Maps a fraction or a time to an eased value. The free Evaluate derives the in, out and in-out
 * directions of a family from the one formula in EaseIn. Curve::Evaluate uses a named ease or
 * interpolates between keys, which must be sorted by X before, and TweenEase chooses between an
 * ease and a curve.
 */
#include "platform/motion/ease.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "platform/scene/yaml_reader.h"

namespace platform {
namespace {

// In the same order as Ease, which contains three directions of each family.
enum class EaseFamily { Quad, Cubic, Quart, Quint, Sine, Expo, Circ, Bounce, Back, Elastic };

float BounceOut(float t) {
  // 7.5625 is 2.75 squared, which makes the pieces meet at 1: at t = 1 / 2.75, the first arc gives
  // 1 and the second 0.25 + 0.75.
  const auto arc = [t](float middle, float top) { return 7.5625f * (t - middle) * (t - middle) + top; };
  if (t < 1 / 2.75f) return arc(0, 0);
  if (t < 2 / 2.75f) return arc(1.5f / 2.75f, 0.75f);
  if (t < 2.5 / 2.75) return arc(2.25f / 2.75f, 0.9375f);
  return arc(2.625f / 2.75f, 0.984375f);
}

float EaseIn(EaseFamily family, float t, float overshoot) {
  constexpr float pi = std::numbers::pi_v<float>;
  switch (family) {
    case EaseFamily::Quad:
      return t * t;
    case EaseFamily::Cubic:
      return t * t * t;
    case EaseFamily::Quart:
      return t * t * t * t;
    case EaseFamily::Quint:
      return t * t * t * t * t;
    case EaseFamily::Sine:
      return 1 - std::cos(t * pi / 2);
    case EaseFamily::Expo:
      return std::exp2(10 * (t - 1));
    case EaseFamily::Circ:
      return 1 - std::sqrt(1 - t * t);
    case EaseFamily::Bounce:
      return 1 - BounceOut(1 - t);
    case EaseFamily::Back:
      return t * t * ((overshoot + 1) * t - overshoot);
    case EaseFamily::Elastic:
      return t == 0 || t == 1 ? t : -std::exp2(10 * (t - 1)) * std::sin((t - 1 - 0.075f) * 2 * pi / 0.3f);
  }
  return t;
}

}  // namespace

float Evaluate(Ease ease, float fraction) {
  if (ease == Ease::Linear) return fraction;
  constexpr float Overshoot = 1.70158f;
  // The value 5 gives index 4: family 1, which is Cubic, and remainder 1, the out direction. New
  // eases must keep these groups of three.
  const int index = static_cast<int>(ease) - 1;
  const auto family = static_cast<EaseFamily>(index / 3);
  if (index % 3 == 0) return EaseIn(family, fraction, Overshoot);
  if (index % 3 == 1) return 1 - EaseIn(family, 1 - fraction, Overshoot);
  // Each half is drawn at half height, so Back needs the larger overshoot to still swing out by
  // about 0.1.
  return fraction < 0.5f ? EaseIn(family, 2 * fraction, Overshoot * 1.525f) / 2
                         : 1 - EaseIn(family, 2 - 2 * fraction, Overshoot * 1.525f) / 2;
}

float Curve::Evaluate(float time) const {
  // Clamped because some eases are undefined outside this range: Circ would take the root of a
  // negative number.
  if (Shape) return platform::Evaluate(*Shape, std::clamp(time, 0.0f, 1.0f));
  if (Keys.empty()) return 0;
  const std::size_t next = std::ranges::upper_bound(Keys, time, {}, &Vector2::X) - Keys.begin();
  if (next == 0) return Keys.front().Y;
  if (next == Keys.size()) return Keys.back().Y;

  const Vector2 from = Keys[next - 1];
  const Vector2 span = Keys[next] - from;
  const float t = (time - from.X) / span.X;
  if (IsStraight) return from.Y + span.Y * t;
  // A cubic that has the given slopes at both keys. From (0, 0) to (2, 10) with flat ends, time
  // 0.5 means t = 0.25 and gives 1.5625, where a straight line gives 2.5.
  return from.Y + span.Y * t * t * (3 - 2 * t) +
         span.X * t * (1 - t) * (SlopeAt(next - 1) * (1 - t) - SlopeAt(next) * t);
}

float Curve::SlopeAt(std::size_t key) const {
  if (key == 0 || key + 1 == Keys.size()) return 0;
  const Vector2 before = Keys[key] - Keys[key - 1];
  const Vector2 after = Keys[key + 1] - Keys[key];
  // At a peak, a valley or a level stretch the slope is 0, which also avoids dividing by zero
  // below. Slopes of 1 and 3 give 2 / (1 + 1/3) = 1.5.
  if (before.Y * after.Y <= 0 || before.X + after.X == 0) return 0;
  // The harmonic mean of the two slopes, because with it the curve never goes beyond its keys.
  return 2 / (before.X / before.Y + after.X / after.Y);
}

// The binary search in Evaluate needs this order. Keys with the same X may end up in either order.
void Curve::SortKeys() { std::ranges::sort(Keys, {}, &Vector2::X); }

void Curve::Describe(Description<Curve>& type) {
  type.ReplacedMember<&Curve::Keys>("keys")
      .Member<&Curve::IsStraight>("straight")
      .Member<&Curve::Shape>("ease")
      .Tagged(Shorthand{"ease"})
      .CompletedBy<&Curve::SortKeys>();
}

float TweenEase::Evaluate(float fraction) const {
  return _useCurve ? _curve.Evaluate(fraction) : platform::Evaluate(_easeType, fraction);
}

void TweenEase::Describe(Description<TweenEase>& type) {
  type.Members<&TweenEase::_useCurve, &TweenEase::_easeType, &TweenEase::_curve>().Tagged(Shorthand{"_easeType"});
}

}  // namespace platform
