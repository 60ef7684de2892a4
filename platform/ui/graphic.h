// A component that is seen, or tapped, in its node's rectangle. It is asked for its stamps in every frame that is
// drawn, so it never has to say that it changed; it keeps what is costly to make.
#pragma once

#include <vector>

#include "platform/core/described.h"
#include "platform/drawing/stamp.h"
#include "platform/scene/component.h"
#include "platform/ui/canvas.h"

namespace platform {

// What graphics draw on: a frame's stamps, back to front.
class Sheet {
 public:
  // Pixels to a unit of the plane.
  float Density() const { return _density; }
  std::span<const Stamp> Stamps() const { return _stamps; }

  // In the node's own space. The surface must live until the graphic is next asked.
  void Add(Stamp stamp);
  void AddOnPlane(Stamp stamp);

 private:
  friend class Renderer;

  std::vector<Stamp> _stamps;
  std::vector<Ref<const Surface>> _tinted;
  float _density = 1;
  // Of the graphic whose turn it is.
  Affine _transform;
  DrawState _state;
};

// By itself it shows nothing: a place to tap.
class Graphic : public Component {
 public:
  platform::Color Color() const { return _color; }
  void SetColor(platform::Color color) { _color = color; }
  void SetAlpha(float alpha) { _color.A = alpha; }

  // A second colour, multiplied with the first, for the states of buttons. It fades on the real clock.
  platform::Color Shade() const;
  void CrossFadeShade(platform::Color to, float seconds = 0);

  // Also where it is transparent.
  bool TakesTaps() const { return _takesTaps; }
  void SetTakesTaps(bool takesTaps) { _takesTaps = takesTaps; }
  bool IsMaskable() const { return _isMaskable; }
  void SetMaskable(bool isMaskable) { _isMaskable = isMaskable; }
  bool IsHitBy(Vector2 worldPoint) const;

  // The sheet applies the alpha of its colours.
  virtual void Draw(Sheet&) {}
  // Then it is not asked while its node is out of sight.
  virtual bool StaysInItsNode() const { return true; }

  static void Describe(Description<Graphic>& type);

 protected:
  // The density at which to make its surface: exactly the screen's while its scale rests, so that it is sharp and
  // merely copied, and in rare steps while its scale moves.
  float SurfaceDensity(const Sheet& sheet);

 private:
  platform::Color _color;
  bool _takesTaps = true;
  bool _isMaskable = true;
  float _reach = 0;  // how far beyond its rectangle a tap still counts

  platform::Color _shadeFrom;
  platform::Color _shadeTo;
  double _shadeBegin = 0;
  double _shadeEnd = 0;

  float _lastScale = 0;
  float _surfaceScale = 0;
  double _restsSince = 0;
};

}  // namespace platform
