// Shakes its node by changing its position for some time, mostly vertically, and then puts it back.
#pragma once

#include "platform/scene/component.h"

namespace client {

class CameraShake final : public platform::Component {
 public:
  // If it is called during a shake, the shake starts again.
  void ShakeCamera(float shakePower, float shakeDuration);

  static void Describe(platform::Description<CameraShake>&) {}

 private:
  void Update() override;

  std::optional<platform::Vector2> _startPosition;  // set during a shake
  float _shakeAmount = 0;
  float _shakeTimer = 0;
};

}  // namespace client
