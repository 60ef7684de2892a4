#pragma once

#include "platform/motion/particles.h"

namespace client {

// Plays its node's system, with those below, whenever it is enabled.
class ParticleSystemAutoplay final : public platform::Component {
  void OnEnable() override;
};

// Tells when its node's system has stopped and its last particle has gone.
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
// Shortens the trails by `decaySpeed` seconds in every frame; then ends the particles, and gives the trails their
// length back.
void FadeTrail(platform::Weak<platform::ParticleSystem> system, float decaySpeed);
platform::Routine FadeTrailRoutine(platform::Weak<platform::ParticleSystem> system, float decaySpeed);
// The longest duration or lifetime of the system and of the active ones below it.
float GetMaxDuration(platform::Ptr<platform::ParticleSystem> system);

}  // namespace client
