// Effects that play once and go back to their pool. Play ends after `normalizedWaitTime`, a fraction, of the effect.
#pragma once

#include <vector>

#include "client/utils/pools/object_pool.h"
#include "platform/motion/particles.h"

namespace client {

class IPooledParticleSystem {
 public:
  // The effect is cut off where the wait ends.
  virtual platform::Task<> Play(platform::Vector2 position, bool ignoreTimescale, float normalizedWaitTime) = 0;
  virtual void Stop(platform::ParticleStop stopBehavior = platform::ParticleStop::StopEmitting) = 0;

 protected:
  ~IPooledParticleSystem() = default;
};

// Stays on the canvas that it is put on.
class PooledUiParticleSystem : public PoolableBehaviour, public IPooledParticleSystem {
 public:
  // The longest duration among its systems, in seconds.
  float EffectDuration() const { return _effectDuration; }

  platform::Task<> Play(platform::Vector2 position, bool ignoreTimescale, float normalizedWaitTime) override;
  // Its particles always play out.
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
  // Plays, and waits. True if it is to be recycled then: nobody else has done so meanwhile.
  platform::Task<bool> PlayFor(platform::Vector2 position, platform::Clock clock, float milliseconds);

  platform::Weak<platform::ParticleSystem> _particleSystem;
  std::vector<Part> _particleSystems;

 private:
  bool _autoRecycle = true;
  float _effectDuration = 0;
};

// Is drawn over the board and its screens, under the popups, unless its node has a canvas of its own.
class PooledParticleSystem final : public PooledUiParticleSystem {
 public:
  static constexpr int FxOrder = 900;

  using PooledUiParticleSystem::Play;
  // On the real clock, `timeScale` times as fast as authored. The rest of the effect plays out after the wait.
  platform::Task<> Play(platform::Vector2 position, float timeScale, float normalizedWaitTime);
  void Stop(platform::ParticleStop stopBehavior = platform::ParticleStop::StopEmitting) override;

 private:
  void Awake() override;
};

}  // namespace client
