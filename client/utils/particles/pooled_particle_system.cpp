/*
 * Plays particle effects on pooled nodes and hands the nodes back when their time is over. Awake
 * collects the systems and the longest duration, from which each Play works out its wait. Both
 * versions of Play then go through PlayFor, which starts the effect, waits, and tells whether the
 * caller still has to recycle it.
 */
#include "client/utils/particles/pooled_particle_system.h"

#include "platform/async/application.h"
#include "platform/scene/component_type.h"

namespace client {

using platform::Clock;
using platform::ParticleStop;
using platform::ParticleSystem;
using platform::Task;
using platform::Vector2;

void PooledUiParticleSystem::Awake() {
  _particleSystem = GetNode().Get<ParticleSystem>();
  for (const platform::Ptr<ParticleSystem> system : GetNode().GetAllInChildren<ParticleSystem>()) {
    // The speed is stored as it was before any Play, so that PooledParticleSystem can scale from
    // it on each use.
    _particleSystems.push_back({system, system->SimulationSpeed});
    _effectDuration = std::max(_effectDuration, system->Duration);
  }
}

Task<> PooledUiParticleSystem::Play(Vector2 position, bool ignoreTimescale, float normalizedWaitTime) {
  const float wait = _effectDuration * 1000 * std::clamp(normalizedWaitTime, 0.0f, 1.0f);
  if (co_await PlayFor(position, ignoreTimescale ? Clock::Real : Clock::Scaled, wait)) Recycle();
}

Task<bool> PooledUiParticleSystem::PlayFor(Vector2 position, Clock clock, float milliseconds) {
  // Capped before the cast, because a float too large for the integer type, such as infinity, has
  // no defined conversion.
  constexpr float LongestWait = 1e9f;
  GetNode().SetPosition(position);
  for (const Part& part : _particleSystems) part.System->IsRealTime = clock == Clock::Real;
  _particleSystem->Play();
  // Recycle raises this number. If the effect has gone back to the pool during the wait, perhaps
  // to be played again elsewhere, the numbers differ and the new use isn't cut short.
  const std::uint64_t use = Use();
  const auto whole = static_cast<std::int64_t>(milliseconds > 0 ? std::min(milliseconds, LongestWait) : 0);
  co_await platform::Application::Loop().Delay(std::chrono::milliseconds(whole), clock);
  co_return _autoRecycle && !IsDestroyed() && use == Use();
}

// Ignores the requested behaviour, even the clearing that ResetObject asks for.
// PooledParticleSystem overrides this and passes it on.
void PooledUiParticleSystem::Stop(ParticleStop) { _particleSystem->Stop(); }

void PooledUiParticleSystem::Check(platform::Problems& problems) const {
  if (!GetNode().Get<ParticleSystem>()) problems.Add("A pooled effect needs a ParticleSystem on its node");
}

void PooledUiParticleSystem::Describe(platform::Description<PooledUiParticleSystem>& type) {
  type.Members<&PooledUiParticleSystem::_autoRecycle>();
}

void PooledParticleSystem::Awake() {
  PooledUiParticleSystem::Awake();
  if (!GetNode().Get<platform::Canvas>()) GetNode().Add<platform::Canvas>(FxOrder);
}

Task<> PooledParticleSystem::Play(Vector2 position, float timeScale, float normalizedWaitTime) {
  // Scales the stored speed, not the current one, or repeated uses would multiply: twice with
  // `timeScale` 2 gives 2, not 4.
  for (const Part& part : _particleSystems) part.System->SimulationSpeed = part.StartingSimulationSpeed * timeScale;
  const float total = EffectDuration() * 1000 / timeScale;
  const float wait = total * std::clamp(normalizedWaitTime, 0.0f, 1.0f);
  // With a duration of 2 s, `timeScale` 2 and a wait of 0.25, the total is 1000 ms. Play waits 250
  // ms, and the node is recycled 0.75 s later.
  if (co_await PlayFor(position, Clock::Real, wait)) Recycle((total - wait) / 1000);
}

void PooledParticleSystem::Stop(ParticleStop stopBehavior) { _particleSystem->Stop(stopBehavior); }

}  // namespace client
