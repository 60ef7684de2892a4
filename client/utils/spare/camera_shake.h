// Shakes its node by small rotations, which get weaker in each frame. In files it is called RotationShake, because
// their CameraShake is the class in position_shake.h.
#pragma once

#include "client/utils/scene/singleton.h"

namespace client::rotation {

class CameraShake final : public VxSingleton<CameraShake> {
 public:
  bool IsShaking() const { return _shakeIntensity > 0; }

  // Ignored during a shake. `shakeDecay` is subtracted in each frame.
  void Shake(float shakeIntensity, float shakeDecay);
  // The shake is weaker if the two are further apart horizontally.
  void ShakeByDistance(platform::Ptr<platform::Node> shakeSource, platform::Ptr<platform::Node> shakeListener,
                       float maxShakeForce, float maxShakeDistance, float shakeDecay);
  void Stop();

  static void Describe(platform::Description<CameraShake>& type);

 private:
  void InternalInit() override;
  void Update() override;
  void ComeToRest();

  platform::Vector3 _originRotation;
  float _shakeDecay = 0;
  float _shakeIntensity = 0;
};

}  // namespace client::rotation
