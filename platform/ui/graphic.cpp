#include "platform/ui/graphic.h"

#include "platform/async/application.h"
#include "platform/scene/component_type.h"
#include "platform/ui/theme.h"

namespace platform {
namespace {

double RealSeconds() { return std::chrono::duration<double>(Application::Loop().Time(Clock::Real)).count(); }

}  // namespace

void Sheet::Add(Stamp stamp) {
  stamp.Transform = _transform * stamp.Transform;
  AddOnPlane(stamp);
}

void Sheet::AddOnPlane(Stamp stamp) {
  stamp.Paint.A *= _state.Opacity;
  stamp.Clip = _state.Clip;
  stamp.Unfaded = _state.Unfaded;
  if (_state.Tint && stamp.Source) {
    stamp.Source = _tinted.emplace_back(TheTheme().Pictures.Tinted(Ref(stamp.Source.Get()), *_state.Tint));
    if (!stamp.Source) return;  // the surface is not drawn yet
  }
  _stamps.push_back(stamp);
}

Color Graphic::Shade() const {
  if (_shadeFrom == _shadeTo || RealSeconds() >= _shadeEnd) return _shadeTo;
  return Lerp(_shadeFrom, _shadeTo, static_cast<float>((RealSeconds() - _shadeBegin) / (_shadeEnd - _shadeBegin)));
}

void Graphic::CrossFadeShade(platform::Color to, float seconds) {
  _shadeFrom = Shade();
  _shadeTo = to;
  _shadeBegin = RealSeconds();
  _shadeEnd = _shadeBegin + seconds;
}

bool Graphic::IsHitBy(Vector2 worldPoint) const {
  const std::optional<Vector2> point = GetNode().ToLocal(worldPoint);
  return point && GetNode().LocalRect().Grown(_reach).Contains(*point);
}

float Graphic::SurfaceDensity(const Sheet& sheet) {
  constexpr float Smallest = 1.0f / 16, Largest = 4;
  // In seconds; at the highest point of a bounce, the scale is constant for a shorter time.
  constexpr double Settling = 0.1;
  constexpr float AboutToGrow = 0.8f;  // pages start slightly smaller than their final size
  const Affine& transform = GetNode().WorldTransform();
  // Rounded, because the scale of a rotating node varies in its last digits.
  const float exact = std::round(std::max(transform.XAxis.Length(), transform.YAxis.Length()) * 1000) / 1000;
  const float scale = exact > Smallest ? std::min(exact, Largest) : Smallest;
  if (scale != _lastScale) {
    _restsSince = RealSeconds();
    if (_lastScale == 0) {
      _surfaceScale = scale > AboutToGrow && scale < 1 ? 1 : scale;
    } else if (scale > _surfaceScale * 1.3f) {
      _surfaceScale = std::max(1.0f, std::round(scale * 2) / 2);
    }
  } else if (scale != _surfaceScale && RealSeconds() > _restsSince + Settling) {
    _surfaceScale = scale;
  }
  _lastScale = scale;
  return sheet.Density() * _surfaceScale;
}

void Graphic::Describe(Description<Graphic>& type) {
  type.Members<&Graphic::_color, &Graphic::_takesTaps, &Graphic::_isMaskable, &Graphic::_reach>();
}

}  // namespace platform
