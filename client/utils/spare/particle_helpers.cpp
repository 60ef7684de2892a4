/*
 * Starts, watches, fades and measures particle systems. The callback component switches its system
 * to report when it stops, and passes that on as its own event. Fading is a routine that shortens
 * the trails frame by frame and puts the authored length back at the end.
 */
#include "client/utils/spare/particle_helpers.h"

#include "client/utils/scene/mono_helper.h"
#include "platform/core/log.h"
#include "platform/text/format.h"

namespace client {

using platform::Log;
using platform::ParticleSystem;
using platform::Ptr;
using platform::Weak;

void ParticleSystemAutoplay::OnEnable() {
  if (const Ptr<ParticleSystem> system = GetNode().Get<ParticleSystem>()) system->Play();
}

// A missing system is searched for again at each call, and logged each time.
Ptr<ParticleSystem> ParticleSystemCallback::GetParticleSystem() {
  if (!_particleSystem) _particleSystem = GetNode().Get<ParticleSystem>();
  if (!_particleSystem) Log::Error("No particle system on " + GetNode().Name(), this);
  return _particleSystem.Get();
}

void ParticleSystemCallback::Awake() {
  using enum platform::ParticleStopAction;
  const Ptr<ParticleSystem> system = GetParticleSystem();
  if (!system) return;
  // The stop action must be Callback for the event below. The warning appears only if another
  // action was replaced.
  if (const auto before = std::exchange(system->StopAction, Callback); before != None && before != Callback) {
    Log::Warning(platform::Format("Particle system callback was {0}, setting to Callback", before), this);
  }
  system->Stopped.Add([this] { Stopped.SafeInvoke(); }).AddTo(UntilDestroyed());
}

void StartTrail(ParticleSystem& system) { system.Emit(1); }

void NullifyAllParticleLifetimes(Ptr<ParticleSystem> system) {
  if (system) system->Clear();
}

void FadeTrail(Weak<ParticleSystem> system, float decaySpeed) {
  // The routine runs on a shared helper object, so it doesn't depend on a component of the caller.
  VxMonoHelper::HelperSceneObject().StartRoutine(FadeTrailRoutine(system, decaySpeed));
}

platform::Routine FadeTrailRoutine(Weak<ParticleSystem> system, float decaySpeed) {
  if (!system || system->TrailLifetime <= 0) co_return;
  const float authored = system->TrailLifetime;
  // The length is reduced before each wait. From 0.5 with a speed of 0.25, it is set to 0.25, 0
  // and -0.25 in three frames. The speed must be above 0, or the loop wouldn't end.
  for (float lifetime = authored; lifetime >= 0;) {
    system->TrailLifetime = lifetime -= decaySpeed;
    co_yield platform::WaitForEndOfFrame();
    // The system may have been destroyed during the wait.
    if (!system) co_return;
  }
  // The particles go first, so that no trail reappears at full length.
  NullifyAllParticleLifetimes(system.Get());
  system->TrailLifetime = authored;
}

float GetMaxDuration(Ptr<ParticleSystem> system) {
  if (!system) return 0;
  float longest = std::max({0.0f, system->Duration, system->Lifetime.Y});
  for (const Ptr<ParticleSystem> part : system->GetNode().GetAllInChildren<ParticleSystem>()) {
    longest = std::max({longest, part->Duration, part->Lifetime.Y});
  }
  return longest;
}

}  // namespace client
