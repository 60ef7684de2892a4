// Effects that play once and return to their pool. Play ends after `normalizedWaitTime`, which is a fraction of the
// effect's duration.
#pragma once

#include <vector>

#include "client/utils/pools/object_pool.h"
#include "platform/motion/particles.h"

namespace client {

class IPooledParticleSystem {
 public:
  // The effect stops when the wait ends.
  virtual platform::Task<> Play(platform::Vector2 position, bool ignoreTimescale, float normalizedWaitTime) = 0;
  virtual void Stop(platform::ParticleStop stopBehavior = platform::ParticleStop::StopEmitting) = 0;

 protected:
  ~IPooledParticleSystem() = default;
};

// Doesn't change its canvas.
class PooledUiParticleSystem : public PoolableBehaviour, public IPooledParticleSystem {
 public:
  // The longest duration of its systems, in seconds.
  float EffectDuration() const { return _effectDuration; }

  platform::Task<> Play(platform::Vector2 position, bool ignoreTimescale, float normalizedWaitTime) override;
  // Existing particles always play to their end.
  void Stop(platform::ParticleStop stopBehavior = platform::ParticleStop::StopEmitting) override;

  void Check(platform::Problems& problems) const override;
  static void Describe(platform::Description<PooledUiParticleSystem>& type);

 protected:
  struct Part {
    platform::Weak<platform::ParticleSystem> System;
    float StartingSimulationSpeed;
  };

  void Awake() override;
  void ResetObject() override { Stop(platform::ParticleStop::StopEmittingAndClear); }
  // Plays and waits. Returns true if the caller has to recycle the effect, because no other code has done so meanwhile.
  platform::Task<bool> PlayFor(platform::Vector2 position, platform::Clock clock, float milliseconds);

  platform::Weak<platform::ParticleSystem> _particleSystem;
  std::vector<Part> _particleSystems;

 private:
  bool _autoRecycle = true;
  float _effectDuration = 0;
};

// Drawn above the board and its screens, but below popups, unless its node has its own canvas.
class PooledParticleSystem final : public PooledUiParticleSystem {
 public:
  static constexpr int FxOrder = 900;

  using PooledUiParticleSystem::Play;
  // Plays in real time, `timeScale` times faster than normal. The effect continues to its end after the wait.
  platform::Task<> Play(platform::Vector2 position, float timeScale, float normalizedWaitTime);
  void Stop(platform::ParticleStop stopBehavior = platform::ParticleStop::StopEmitting) override;

 private:
  void Awake() override;
};

}  // namespace client
