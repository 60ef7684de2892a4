// Jitters its node's rotation, less in each frame. Files call it RotationShake: their CameraShake is that of
// position_shake.h.
#pragma once

#include "client/utils/scene/singleton.h"

namespace client::rotation {

class CameraShake final : public VxSingleton<CameraShake> {
 public:
  bool IsShaking() const { return _shakeIntensity > 0; }

  // Ignored while it shakes. The decay is by the frame.
  void Shake(float shakeIntensity, float shakeDecay);
  // Weaker the further apart the two are, sideways.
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
