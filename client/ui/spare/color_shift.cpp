#include "client/ui/spare/color_shift.h"

#include <cmath>

#include "platform/async/application.h"
#include "platform/scene/component_type.h"
#include "platform/ui/image.h"

namespace client {

void ColorShiftAnimation::Describe(platform::Description<ColorShiftAnimation>& type) {
  type.Members<&ColorShiftAnimation::_animationSpeed>();
}

void ColorShiftAnimation::Update() {
  _shift =
      std::fmod(_shift + platform::Application::Loop().DeltaSeconds(platform::Clock::Real) * _animationSpeed, 360.f);
  // Uses whole degrees, because each new hue creates a new picture.
  GetNode().Get<platform::Image>()->SetHueShift(std::floor(_shift) / 360);
}

}  // namespace client
