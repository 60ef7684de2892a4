#pragma once

#include "platform/motion/particles.h"

namespace client {

// Plays the particle system on its node and all systems below it whenever it is enabled.
class ParticleSystemAutoplay final : public platform::Component {
  void OnEnable() override;
};

// Raises an event when the system on its node has stopped and its last particle has disappeared.
class ParticleSystemCallback final : public platform::Component {
 public:
  platform::Ptr<platform::ParticleSystem> GetParticleSystem();

  platform::Event<> Stopped;

 private:
  void Awake() override;

  platform::Weak<platform::ParticleSystem> _particleSystem;
};

void StartTrail(platform::ParticleSystem& system);
void NullifyAllParticleLifetimes(platform::Ptr<platform::ParticleSystem> system);
// Shortens the trails by `decaySpeed` seconds in every frame. Then stops the particles and restores the trails' length.
void FadeTrail(platform::Weak<platform::ParticleSystem> system, float decaySpeed);
platform::Routine FadeTrailRoutine(platform::Weak<platform::ParticleSystem> system, float decaySpeed);
// The longest duration or lifetime of the system and of all active systems below it.
float GetMaxDuration(platform::Ptr<platform::ParticleSystem> system);

}  // namespace client
