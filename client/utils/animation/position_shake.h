// Jitters its node's position for a time, mostly up and down, and then puts it back.
#pragma once

#include "platform/scene/component.h"

namespace client {

class CameraShake final : public platform::Component {
 public:
  // During a shake it begins anew.
  void ShakeCamera(float shakePower, float shakeDuration);

  static void Describe(platform::Description<CameraShake>&) {}

 private:
  void Update() override;

  std::optional<platform::Vector2> _startPosition;  // while it shakes
  float _shakeAmount = 0;
  float _shakeTimer = 0;
};

}  // namespace client
