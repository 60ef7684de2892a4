// Small pictures that are born in a node's rectangle, fly and fade. A pair of numbers is a range to draw from:
//
//   ParticleSystem: {picture: sparkle, bursts: [{count: 20}], speed: 200 500, gravity: 900, size: 20 44}
//
// Playing and stopping reach the systems on the nodes below too. Deactivating one stops and clears it.
#pragma once

#include <array>
#include <cstdint>
#include <span>
#include <string>
#include <vector>

#include "platform/drawing/picture.h"
#include "platform/motion/ease.h"
#include "platform/reactive/event.h"
#include "platform/ui/graphic.h"

namespace platform {

enum class ParticleStop : std::uint8_t { StopEmittingAndClear, StopEmitting };

// What happens once a system has stopped and its last particle, and those of the systems below, have gone.
enum class ParticleStopAction : std::int32_t { None, Disable, Destroy, Callback };
constexpr auto ValuesOf(ParticleStopAction) {
  using enum ParticleStopAction;
  return Enumeration<None, Disable, Destroy, Callback>;
}

struct ParticleBurst {
  float Time = 0;
  int Count = 0;

  static void Describe(Description<ParticleBurst>& type);
};

// As files write it; code may change it at any time.
struct ParticleSettings {
  std::string Picture;
  bool AddsLight = false;

  float Duration = 1;  // of one round of emitting
  bool Loop = false;
  bool Prewarm = false;  // begins as if it had been running
  bool PlayOnEnable = true;
  float Rate = 0;       // a second
  float RateOnWay = 0;  // for each 100 units that its node moves, so that nothing gathers where it stands
  std::vector<ParticleBurst> Bursts;
  int MaxParticles = 500;

  Vector2 Lifetime{1, 1};
  Vector2 Size{32, 32};
  Vector2 Speed;
  Vector2 Direction{0, 360};  // degrees anticlockwise from the right
  Vector2 Spin;               // degrees a second
  float Gravity = 0;
  float Drag = 0;    // how fast speed dies away, a second
  float Wander = 0;  // the speed of an aimless drift
  Curve SizeOverLife{{{0, 1}}};
  Curve AlphaOverLife{{{0, 1}, {0.7f, 1}, {1, 0}}};
  float TrailLifetime = 0;    // seconds of its way that each shows behind it
  Weak<Node> Target;          // where all of them end their lives
  bool InWorldSpace = false;  // they stay behind when the node moves

  float SimulationSpeed = 1;
  bool IsRealTime = false;
  ParticleStopAction StopAction = ParticleStopAction::None;
};

class ParticleSystem final : public Graphic, public ParticleSettings {
 public:
  ParticleSystem() { SetTakesTaps(false); }

  // One that is emitting goes on as it was.
  void Play();
  void Stop(ParticleStop how = ParticleStop::StopEmitting);
  void Restart();
  // These three are for this system alone.
  void Emit(int count);
  void Clear() { _particles.clear(); }
  int ParticleCount() const { return static_cast<int>(_particles.size()); }

  bool IsEmitting() const { return _isEmitting; }
  // It or one below is emitting or has particles.
  bool IsAlive() const;

  // With the stop action Callback.
  Event<> Stopped;

  void Draw(Sheet& sheet) override;
  bool StaysInItsNode() const override { return false; }
  void Check(Problems& problems) const override;
  static void Describe(Description<ParticleSystem>& type);

 private:
  static constexpr int TrailPoints = 8;

  struct Particle {
    Vector2 Position;
    Vector2 Velocity;
    float Lifetime;
    float Size;
    float Spin;
    float Phase;  // in degrees: its first angle, and where its wandering begins
    float Age = 0;
    std::array<Vector2, TrailPoints> Trail = {};  // the latest first
  };

  void OnEnable() override;
  void OnDisable() override;
  void LateUpdate() override;
  void Begin();
  void Halt(ParticleStop how);
  void Simulate(float seconds);
  void EmitFor(float seconds);
  void Finish();
  std::optional<Vector2> TargetPoint() const;
  static Vector2 ShownAt(const Particle& particle, std::optional<Vector2> target);

  std::vector<Particle> _particles;
  bool _isEmitting = false;
  bool _isPlaying = false;  // until its stop action
  float _time = 0;
  float _owed = 0;  // the fraction of a particle that the rate has not yet paid
  float _sinceTrailPoint = 0;
  Vector2 _place;  // of its node, as far as the rate on its way has been paid
  Ref<const Surface> _pixels;
};

}  // namespace platform
