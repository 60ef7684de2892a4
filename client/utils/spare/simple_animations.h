// Components that move their node without an animator, in scaled time.
#pragma once

#include <vector>

#include "platform/motion/ease.h"
#include "platform/scene/component.h"

namespace client {

// Swings further and further, like a falling leaf. It reaches its full amplitude at `_maximumLifetime`.
class PendulumAnimationController final : public platform::Component {
 public:
  // Reports the settings that Update divides by, directly or through the random cycle duration.
  void Check(platform::Problems& problems) const override;
  static void Describe(platform::Description<PendulumAnimationController>& type);

 private:
  void Awake() override;
  void Update() override;

  // The node that swings, which may be another one than the component's own.
  platform::Weak<platform::Node> _targetTransform;
  float _cycleDurationBase = 0;
  // A share of the base value, as are the other two percentages: 0.2 allows 20 percent more or
  // less, and 0 always gives the base.
  float _cycleDurationRandomPercentage = 0;
  float _maximumLifetime = 0;
  float _posXAmplitudeBase = 0;
  float _posXAmplitudeRandomPercentage = 0;
  // In degrees, reached when the growth is 1.
  float _rotYAmplitudeBase = 50;
  float _rotYAmplitudeRandomPercentage = 0;
  // In cycles, so 0.1 moves the turn ahead of the swing by a tenth of `_randomCycleDuration`.
  float _rotYOffset = 0.1f;

  // This and the next three are drawn in Awake and don't change afterwards.
  float _randomCycleDuration = 0;
  float _randomPosXAmplitude = 0;
  float _randomRotYAmplitude = 0;
  float _randomSeed = 0;
  float _startTime = 0;
};

// Repeats a curve as a vertical offset from the position that the node had at Awake. Moving the
// node by other means has no lasting effect, because Update sets its position again.
class BounceAnimationController final : public platform::Component {
 public:
  static void Describe(platform::Description<BounceAnimationController>& type);

 private:
  void Awake() override;
  void Update() override;

  // Read from 0 to 1 over one bounce. Its value is multiplied by `_bounceAmplitude`.
  platform::Curve _animationCurve;
  float _animationDuration = 0;
  float _bounceAmplitude = 0;
  platform::Vector2 _initialLocalPosition;
  // Seconds left in the current bounce. It counts down and is refilled when it reaches 0.
  float _animationTimer = 0;
};

// Repeats a curve as a change of scale, equal on the three axes. The phase is computed from the
// start time, not summed up frame by frame, so it doesn't drift.
class PulseAnimationController final : public platform::Component {
 public:
  void Check(platform::Problems& problems) const override;
  static void Describe(platform::Description<PulseAnimationController>& type);

 private:
  void Awake() override;
  void Update() override;

  float _phaseTime = 0;
  float _amplitude = 0;
  platform::Curve _animationCurve;
  // The scale at which the node stays while the curve is at 0.
  float _baseScale = 1;
  float _startTime = 0;
};

// Turns its node about Z at a constant speed, starting from the node's current angle and leaving X
// and Y as they are.
class Rotator final : public platform::Component {
 public:
  static void Describe(platform::Description<Rotator>& type);

 private:
  void Update() override;

  float _degreesPerSecond = 90;
  bool _ignoreTimeScale = false;
};

// Enables or disables a list of rotators together.
class RotatorController final : public platform::Component {
 public:
  void SetRotators(bool active);
  static void Describe(platform::Description<RotatorController>& type);

 private:
  std::vector<platform::Weak<Rotator>> _rotatorArray;
  // The state last set. SetRotators does nothing if asked for this same state, so the initial
  // value has to match whether the rotators start enabled.
  bool _rotate = false;
};

// Holds a rotation between two opposite extremes. Tilt only stores the angles, and Update writes
// them in each frame, so a rotation set by other code is overwritten. Until the first Tilt the
// stored angles apply.
class Tilter final : public platform::Component {
 public:
  // 0 and 1 are the two ends of the movement.
  void Tilt(float percentage);
  static void Describe(platform::Description<Tilter>& type);

 private:
  void Update() override { GetNode().SetLocalRotation(_angles); }

  // The three limits are in degrees and apply in both directions: 30 means from -30 to 30.
  float _maxZAxis = 0;
  float _maxXAxis = 0;
  float _maxYAxis = 0;
  platform::Vector3 _angles;
};

// Passes one position to several tilters, each of which scales it by its own limits.
class TilterController final : public platform::Component {
 public:
  void Tilt(float percentage);
  static void Describe(platform::Description<TilterController>& type);

 private:
  std::vector<platform::Weak<Tilter>> _tilterArray;
};

// Tilts along its curve once.
class TilterAnimator final : public platform::Component {
 public:
  void Play(float magnitude);
  static void Describe(platform::Description<TilterAnimator>& type);

 private:
  void Update() override;

  platform::Curve _animationCurve;
  float _animationDuration = 0;
  float _maxZTilt = 0;
  float _maxXTilt = 0;
  float _maxYTilt = 0;
  // Seconds left. At 0 or below nothing is playing and Update leaves the node alone.
  float _animationTimer = 0;
  // Multiplies the three maximum tilts for the current run. A negative value tilts the other way.
  float _magnitude = 0;
};

// Returns random points inside a circle around its node.
class RandomPointsInCircleProvider final : public platform::Component {
 public:
  // In screen coordinates, which are also the world's.
  platform::Vector2 GetRandomPoint() const;
  std::vector<platform::Vector2> GetRandomPoints(int amount) const;
  static void Describe(platform::Description<RandomPointsInCircleProvider>& type);

 private:
  // Measured before the node's transform is applied, so a node scaled by 2 gives a circle of
  // radius 100 by default.
  float _radius = 50;
};

}  // namespace client
