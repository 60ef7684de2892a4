#pragma once

#include "platform/core/described.h"
#include "platform/scene/component.h"

namespace client {

// Changes the hue of its image continuously, in real time.
class ColorShiftAnimation final : public platform::Component {
 public:
  static void Describe(platform::Description<ColorShiftAnimation>& type);

 private:
  void Update() override;

  float _animationSpeed = 3;  // degrees a second
  float _shift = 0;
};

}  // namespace client
