/*
 * Moves a node by a random step in each frame while a timer runs. The stored start position marks
 * a shake as active, and restoring it ends the shake.
 */
#include "client/utils/spare/position_shake.h"

#include <cmath>
#include <numbers>

#include "platform/async/application.h"
#include "platform/core/random.h"
#include "platform/scene/node.h"

namespace client {

void CameraShake::ShakeCamera(float shakePower, float shakeDuration) {
  // A restart keeps the first start position, since the current one is already displaced.
  if (!_startPosition) _startPosition = GetNode().Position();
  _shakeAmount = shakePower;
  _shakeTimer = shakeDuration;
}

void CameraShake::Update() {
  if (!_startPosition) return;
  if (_shakeTimer < 0) return GetNode().SetPosition(*std::exchange(_startPosition, std::nullopt));

  constexpr float SidewaysShare = 0.3f;
  const float angle = platform::Random::Range(0.0f, 2 * std::numbers::pi_v<float>);
  // The square root spreads the points evenly over the disc instead of crowding them at its
  // centre.
  const float reach = std::sqrt(platform::Random::Value()) * _shakeAmount;
  GetNode().SetPosition(GetNode().Position() +
                        platform::Vector2{std::cos(angle) * SidewaysShare, std::sin(angle)} * reach);
  _shakeTimer -= platform::Application::Loop().DeltaSeconds(platform::Clock::Scaled);
}

}  // namespace client
