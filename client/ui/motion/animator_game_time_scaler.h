#pragma once

#include "platform/scene/component.h"

namespace platform {
class Animator;
}

namespace client {

// Lets an animator run at the player's speed, within limits.
class AnimatorGameTimeScaler final : public platform::Component {
 public:
  static void Describe(platform::Description<AnimatorGameTimeScaler>& type);

 private:
  void OnEnable() override;

  platform::Weak<platform::Animator> _animator;
  float _minSpeed = 1;
  float _maxSpeed = 2;
};

}  // namespace client
