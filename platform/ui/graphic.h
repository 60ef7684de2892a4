// A component that is visible or can be tapped, inside the rectangle of its node. It is asked for its stamps in every
// drawn frame, so it never has to report changes. It should cache everything that takes long to create.
#pragma once

#include <vector>

#include "platform/core/described.h"
#include "platform/drawing/stamp.h"
#include "platform/scene/component.h"
#include "platform/ui/canvas.h"

namespace platform {

// Collects the stamps of a frame, from back to front.
class Sheet {
 public:
  // The number of pixels per unit of the plane.
  float Density() const { return _density; }
  std::span<const Stamp> Stamps() const { return _stamps; }

  // The stamp is in the coordinates of the node. Its surface must exist until the graphic is asked again.
  void Add(Stamp stamp);
  void AddOnPlane(Stamp stamp);

 private:
  friend class Renderer;

  std::vector<Stamp> _stamps;
  std::vector<Ref<const Surface>> _tinted;
  float _density = 1;
  // These belong to the graphic that is being drawn.
  Affine _transform;
  DrawState _state;
};

// Without a derived class it is invisible and only receives taps.
class Graphic : public Component {
 public:
  platform::Color Color() const { return _color; }
  void SetColor(platform::Color color) { _color = color; }
  void SetAlpha(float alpha) { _color.A = alpha; }

  // A second colour that is multiplied with the first one, for the states of buttons. Changes use the real clock.
  platform::Color Shade() const;
  void CrossFadeShade(platform::Color to, float seconds = 0);

  // Also applies where the graphic is transparent.
  bool TakesTaps() const { return _takesTaps; }
  void SetTakesTaps(bool takesTaps) { _takesTaps = takesTaps; }
  bool IsMaskable() const { return _isMaskable; }
  void SetMaskable(bool isMaskable) { _isMaskable = isMaskable; }
  bool IsHitBy(Vector2 worldPoint) const;

  // Must add the graphic's stamps to the sheet. The sheet applies the alpha of the canvas groups.
  virtual void Draw(Sheet&) {}
  // If true, Draw is not called while the node is outside of the screen.
  virtual bool StaysInItsNode() const { return true; }

  static void Describe(Description<Graphic>& type);

 protected:
  // Returns the density at which the graphic should create its surface. While the scale is constant, it is exactly the
  // screen's, so that the surface is sharp and only has to be copied. While the scale changes, the density changes only
  // in a few large steps.
  float SurfaceDensity(const Sheet& sheet);

 private:
  platform::Color _color;
  bool _takesTaps = true;
  bool _isMaskable = true;
  float _reach = 0;  // how far outside of the rectangle a tap still counts

  platform::Color _shadeFrom;
  platform::Color _shadeTo;
  double _shadeBegin = 0;
  double _shadeEnd = 0;

  float _lastScale = 0;
  float _surfaceScale = 0;
  double _restsSince = 0;
};

}  // namespace platform
