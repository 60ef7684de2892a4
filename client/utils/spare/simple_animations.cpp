/*
 * Small animations that compute a node's position, rotation or scale anew in Update. The pendulum,
 * bounce and pulse run by themselves from Awake, while the tilting components wait for a call that
 * gives them a strength or a position. The two controllers pass one call on to a list of
 * components and destroy themselves if that list is empty. Curves are read at a position that is
 * the elapsed share of a duration, so a zero duration is caught before the division.
 */
#include "client/utils/spare/simple_animations.h"

#include <numbers>

#include "client/utils/tween/fast_tween.h"
#include "platform/async/application.h"
#include "platform/core/log.h"
#include "platform/core/random.h"
#include "platform/scene/component_type.h"
#include "platform/scene/problems.h"

namespace client {

using platform::Description;
using platform::Log;
using platform::Random;
using platform::Vector2;
using platform::Vector3;

namespace {

constexpr float WholeTurn = 2 * std::numbers::pi_v<float>;

float ScaledSeconds() { return platform::Application::Loop().Seconds(platform::Clock::Scaled); }

// Picks a value around `base`: a base of 10 with a share of 0.2 gives 8 to 12.
float Varied(float base, float share) { return base * Random::Range(1 - share, 1 + share); }

}  // namespace

// The random values are drawn once and then kept, so that copies with equal settings swing
// differently but each of them moves smoothly.
void PendulumAnimationController::Awake() {
  _startTime = ScaledSeconds();
  _randomSeed = Random::Value();
  _randomCycleDuration = Varied(_cycleDurationBase, _cycleDurationRandomPercentage);
  _randomPosXAmplitude = Varied(_posXAmplitudeBase, _posXAmplitudeRandomPercentage);
  _randomRotYAmplitude = Varied(_rotYAmplitudeBase, _rotYAmplitudeRandomPercentage);
}

void PendulumAnimationController::Update() {
  if (_randomCycleDuration == 0 || _maximumLifetime == 0) return;
  // Counts in cycles, not seconds. The seed shifts the start within the cycle, so pendulums
  // created together are out of step.
  const float timeStep = _randomSeed + ScaledSeconds() / _randomCycleDuration;
  // Zero at Awake and 1 after `_maximumLifetime`; with a lifetime of 4 seconds it is 0.5 after 2.
  // It isn't clamped, so the swing goes on widening after that.
  const float growth = (ScaledSeconds() - _startTime) / _maximumLifetime;
  platform::Node& target = *_targetTransform;
  // X is replaced, not added to, so the swing is centred on the parent's zero. Y is kept, which
  // lets something else move the node down meanwhile.
  target.SetLocalPosition({growth * _randomPosXAmplitude * std::sin(WholeTurn * timeStep), target.LocalPosition().Y});
  Vector3 angles = target.LocalRotation();
  // The cosine runs a quarter of a cycle ahead of the sine above, so without an offset the turn is
  // greatest when the node passes the centre.
  angles.Y = growth * _randomRotYAmplitude * std::cos(WholeTurn * (timeStep + _rotYOffset));
  target.SetLocalRotation(angles);
}

void PendulumAnimationController::Check(platform::Problems& problems) const {
  if (_cycleDurationBase <= 0 || _maximumLifetime <= 0)
    problems.Add("A pendulum needs _cycleDurationBase and _maximumLifetime");
}

void PendulumAnimationController::Describe(Description<PendulumAnimationController>& type) {
  using Self = PendulumAnimationController;
  type.Members<&Self::_targetTransform, &Self::_cycleDurationBase, &Self::_cycleDurationRandomPercentage,
               &Self::_maximumLifetime, &Self::_posXAmplitudeBase, &Self::_posXAmplitudeRandomPercentage,
               &Self::_rotYAmplitudeBase, &Self::_rotYAmplitudeRandomPercentage, &Self::_rotYOffset>();
}

void BounceAnimationController::Awake() {
  if (_animationDuration == 0) {
    Log::Warning("AnimationDuration is 0f, cannot play animation, destroying", this);
    return Destroy();
  }
  // The height is added to this position in each frame. Adding it to the current position instead
  // would make the node drift away.
  _initialLocalPosition = GetNode().LocalPosition();
  _animationTimer = _animationDuration;
}

void BounceAnimationController::Update() {
  if (_animationDuration == 0) return;
  _animationTimer -= FastTween::GetDeltaTime(false);
  // Adds the duration instead of resetting the timer, so the time past the end isn't lost. With a
  // duration of 1, a timer at -0.2 becomes 0.8, and the curve continues at 0.2.
  if (_animationTimer <= 0) _animationTimer += _animationDuration;
  const float height = _animationCurve.Evaluate((_animationDuration - _animationTimer) / _animationDuration);
  GetNode().SetLocalPosition(_initialLocalPosition + Vector2{0, height * _bounceAmplitude});
}

void BounceAnimationController::Describe(Description<BounceAnimationController>& type) {
  type.Members<&BounceAnimationController::_animationCurve, &BounceAnimationController::_animationDuration,
               &BounceAnimationController::_bounceAmplitude>();
}

void PulseAnimationController::Awake() { _startTime = ScaledSeconds(); }

void PulseAnimationController::Update() {
  if (_phaseTime <= 0) return;
  // The share of the current pulse, from 0 to just below 1. With a phase of 2 seconds, 5 seconds
  // after the start leave a remainder of 1, which gives 0.5.
  const float phase = std::fmod(ScaledSeconds() - _startTime, _phaseTime) / _phaseTime;
  // The curve is subtracted, so positive values shrink the node: a base of 1, an amplitude of 0.2
  // and a curve value of 1 give a scale of 0.8.
  GetNode().SetLocalScale(Vector3(1, 1, 1) * (_baseScale - _animationCurve.Evaluate(phase) * _amplitude));
}

void PulseAnimationController::Check(platform::Problems& problems) const {
  if (_phaseTime <= 0) problems.Add("A pulse needs a _phaseTime");
}

void PulseAnimationController::Describe(Description<PulseAnimationController>& type) {
  type.Members<&PulseAnimationController::_phaseTime, &PulseAnimationController::_amplitude,
               &PulseAnimationController::_animationCurve, &PulseAnimationController::_baseScale>();
}

void Rotator::Update() {
  Vector3 angles = GetNode().LocalRotation();
  // The remainder keeps the angle small however long it turns: 350 plus 18 becomes 8. It has the
  // sign of the sum, so a negative speed stays between -360 and 0.
  angles.Z = std::fmod(angles.Z + _degreesPerSecond * FastTween::GetDeltaTime(_ignoreTimeScale), 360.0f);
  GetNode().SetLocalRotation(angles);
}

void Rotator::Describe(Description<Rotator>& type) {
  type.Members<&Rotator::_degreesPerSecond, &Rotator::_ignoreTimeScale>();
}

void RotatorController::SetRotators(bool active) {
  if (_rotatorArray.empty()) {
    Log::Warning("No rotator components attached to the RotatorController, destroying", this);
    return Destroy();
  }
  // Stores the new state and compares the old one with it, so a repeated call leaves the rotators
  // alone.
  if (std::exchange(_rotate, active) == active) return;
  for (const platform::Weak<Rotator>& rotator : _rotatorArray) rotator->SetEnabled(active);
}

void RotatorController::Describe(Description<RotatorController>& type) {
  type.Members<&RotatorController::_rotatorArray, &RotatorController::_rotate>();
}

void Tilter::Tilt(float percentage) {
  const Vector3 extreme(_maxXAxis, _maxYAxis, _maxZAxis);
  // Maps 0 to the negative extreme, 0.5 to no tilt and 1 to the positive extreme. With an extreme
  // of 30, 0.75 gives 1.5 * 30 - 30 = 15. Update applies the result.
  _angles = extreme * (std::clamp(percentage, 0.0f, 1.0f) * 2) - extreme;
}

void Tilter::Describe(Description<Tilter>& type) {
  type.Members<&Tilter::_maxZAxis, &Tilter::_maxXAxis, &Tilter::_maxYAxis>();
}

void TilterController::Tilt(float percentage) {
  if (_tilterArray.empty()) {
    Log::Warning("No tilter components attached to the TilterController, destroying", this);
    return Destroy();
  }
  for (const platform::Weak<Tilter>& tilter : _tilterArray) tilter->Tilt(percentage);
}

void TilterController::Describe(Description<TilterController>& type) {
  type.Members<&TilterController::_tilterArray>();
}

// A call during a running animation starts it again from the beginning with the new magnitude.
void TilterAnimator::Play(float magnitude) {
  if (_animationDuration == 0)
    return Log::Warning("Cannot play thea animation since the duration provided is 0f", this);
  _animationTimer = _animationDuration;
  _magnitude = magnitude;
}

void TilterAnimator::Update() {
  // After the end the node keeps the rotation of the last frame, so a curve that should return to
  // rest has to end at 0.
  if (_animationTimer <= 0) return;
  _animationTimer -= FastTween::GetDeltaTime(false);
  // The timer may fall below 0 in the last frame, and the curve is then read slightly past 1.
  const float tilt = _animationCurve.Evaluate((_animationDuration - _animationTimer) / _animationDuration);
  GetNode().SetLocalRotation(Vector3(_maxXTilt, _maxYTilt, _maxZTilt) * (tilt * _magnitude));
}

void TilterAnimator::Describe(Description<TilterAnimator>& type) {
  type.Members<&TilterAnimator::_animationCurve, &TilterAnimator::_animationDuration, &TilterAnimator::_maxZTilt,
               &TilterAnimator::_maxXTilt, &TilterAnimator::_maxYTilt>();
}

Vector2 RandomPointsInCircleProvider::GetRandomPoint() const {
  // The square root spreads the points evenly over the area. A random value of 0.25 gives half the
  // radius, and the circle within it is a quarter of the whole. Without the root, points would
  // crowd at the centre.
  const float distance = _radius * std::sqrt(Random::Value());
  const float angle = Random::Value() * WholeTurn;
  // The offset is in the node's own coordinates, so the node's rotation and scale affect the
  // circle too.
  return GetNode().WorldTransform().Apply(Vector2{std::cos(angle), std::sin(angle)} * distance);
}

std::vector<Vector2> RandomPointsInCircleProvider::GetRandomPoints(int amount) const {
  // Adds nothing if `amount` is zero or negative.
  std::vector<Vector2> points;
  while (std::ssize(points) < amount) points.push_back(GetRandomPoint());
  return points;
}

void RandomPointsInCircleProvider::Describe(Description<RandomPointsInCircleProvider>& type) {
  type.Members<&RandomPointsInCircleProvider::_radius>();
}

}  // namespace client
