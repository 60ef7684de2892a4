#pragma once

#include "platform/scene/component.h"

namespace platform {
class Animator;
}

namespace client {

// Makes an animator follow the player's speed, within bounds.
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
