// The shapes of a movement: the standard eases, and curves drawn through points.
#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "platform/core/described.h"
#include "platform/core/enumeration.h"
#include "platform/drawing/geometry.h"

namespace platform {

// clang-format off
enum class Ease : std::int32_t {
  Linear,
  InQuad, OutQuad, InOutQuad,           InCubic, OutCubic, InOutCubic,  InQuart, OutQuart, InOutQuart,
  InQuint, OutQuint, InOutQuint,        InSine, OutSine, InOutSine,     InExpo, OutExpo, InOutExpo,
  InCirc, OutCirc, InOutCirc,           InBounce, OutBounce, InOutBounce,
  InBack, OutBack, InOutBack,           InElastic, OutElastic, InOutElastic,
};
// clang-format on
constexpr auto ValuesOf(Ease) {
  using enum Ease;
  return Enumeration<Linear, InQuad, OutQuad, InOutQuad, InCubic, OutCubic, InOutCubic, InQuart, OutQuart, InOutQuart,
                     InQuint, OutQuint, InOutQuint, InSine, OutSine, InOutSine, InExpo, OutExpo, InOutExpo, InCirc,
                     OutCirc, InOutCirc, InBounce, OutBounce, InOutBounce, InBack, OutBack, InOutBack, InElastic,
                     OutElastic, InOutElastic>;
}

// How far along a movement is after a fraction of its time. Neither is clamped, and the exponential eases miss their
// ends by a thousandth.
float Evaluate(Ease ease, float fraction);

// Written as `{keys: [0 0, 0.7 1.1, 1 1]}`, each a time and a value, or as `OutBack`. It passes smoothly
// through its keys without swinging beyond them, and is level outside. An empty one is 0 everywhere.
struct Curve {
  std::vector<Vector2> Keys = {};  // by time
  bool IsStraight = false;         // lines between the keys
  std::optional<Ease> Shape = std::nullopt;

  float Evaluate(float time) const;

  static void Describe(Description<Curve>& type);

 private:
  float SlopeAt(std::size_t key) const;
  void SortKeys();
};

// An authored choice between an ease and a curve.
class TweenEase {
 public:
  TweenEase() = default;
  TweenEase(Ease ease) : _easeType(ease) {}
  TweenEase(platform::Curve curve) : _useCurve(true), _curve(std::move(curve)) {}

  bool UseCurve() const { return _useCurve; }
  Ease EaseType() const { return _easeType; }
  const platform::Curve& Curve() const { return _curve; }

  float Evaluate(float fraction) const;

  static void Describe(Description<TweenEase>& type);

 private:
  bool _useCurve = false;
  Ease _easeType = Ease::Linear;
  platform::Curve _curve;
};

}  // namespace platform
