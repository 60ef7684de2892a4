// How a movement changes its speed: standard eases, and curves through given points.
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

// The progress of a movement at a fraction of its time. Neither number is limited to 0 to 1. The exponential eases miss
// their start and end by a thousandth.
float Evaluate(Ease ease, float fraction);

// Written as `{keys: [0 0, 0.7 1.1, 1 1]}`, where each key is a time and a value, or as `OutBack`. The curve is smooth,
// never goes beyond its keys, and is constant before the first and after the last one. An empty curve is always 0.
struct Curve {
  std::vector<Vector2> Keys = {};  // sorted by time
  bool IsStraight = false;         // straight lines between the keys
  std::optional<Ease> Shape = std::nullopt;

  float Evaluate(float time) const;

  static void Describe(Description<Curve>& type);

 private:
  float SlopeAt(std::size_t key) const;
  void SortKeys();
};

// In files, this can be an ease or a curve.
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
