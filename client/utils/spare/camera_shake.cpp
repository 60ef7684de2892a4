/*
 * Turns a node randomly around its resting rotation until an intensity has run out. Shake stores
 * the strength and enables the component, and Update then does one step per frame. Being enabled
 * therefore means that the node may be away from its resting rotation.
 */
#include "client/utils/spare/camera_shake.h"

#include <numbers>

#include "platform/core/random.h"
#include "platform/scene/component_type.h"

namespace client::rotation {

using platform::Node;
using platform::Ptr;

void CameraShake::InternalInit() {
  _originRotation = GetNode().LocalRotation();
  SetEnabled(false);
}

void CameraShake::Shake(float shakeIntensity, float shakeDecay) {
  // The negated condition also rejects NaN, which fails every comparison.
  if (!(shakeDecay > 0 && shakeIntensity > 0) || IsShaking()) return;
  // In the frame after a shake, the node isn't back in its original rotation yet.
  if (!IsEnabled()) _originRotation = GetNode().LocalRotation();
  _shakeDecay = shakeDecay;
  _shakeIntensity += shakeIntensity;
  SetEnabled(true);
}

void CameraShake::ShakeByDistance(Ptr<Node> shakeSource, Ptr<Node> shakeListener, float maxShakeForce,
                                  float maxShakeDistance, float shakeDecay) {
  if (!shakeSource || !shakeListener) return;
  const float distance = std::abs(shakeSource->Position().X - shakeListener->Position().X);
  // The force falls linearly. With a maximum of 2 at distance 0 and a range of 10, a distance of 5
  // gives 1. From 10 on the result is 0 or less, which Shake ignores.
  Shake((maxShakeDistance - distance) * maxShakeForce / maxShakeDistance, shakeDecay);
}

void CameraShake::Stop() {
  _shakeDecay = _shakeIntensity = 0;
  ComeToRest();
}

void CameraShake::ComeToRest() {
  GetNode().SetLocalRotation(_originRotation);
  SetEnabled(false);
}

void CameraShake::Update() {
  if (!IsShaking()) return ComeToRest();
  // The intensity is a component of a unit quaternion. It turns the node by twice the angle.
  const auto offset = [this] { return platform::Random::Range(-_shakeIntensity, _shakeIntensity) * 0.2f; };
  // `w` is drawn once and shared by the three axes. At intensity 1 it is at least 0.8, so an axis
  // turns by at most 2 * atan(0.2 / 0.8), about 28 degrees.
  const auto degrees = [&, w = 1 + offset()] { return std::atan2(offset(), w) * 360 / std::numbers::pi_v<float>; };
  GetNode().SetLocalRotation(_originRotation + platform::Vector3{degrees(), degrees(), degrees()});
  _shakeIntensity -= _shakeDecay;
}

void CameraShake::Describe(platform::Description<CameraShake>& type) {
  type.Named("RotationShake", "Client").Base<SingletonBase>();
}

}  // namespace client::rotation
