// Small pictures that appear inside a node's rectangle, move and fade. A pair of numbers is a range from which a value
// is drawn:
//
//   ParticleSystem: {picture: sparkle, bursts: [{count: 20}], speed: 200 500, gravity: 900, size: 20 44}
//
// Play and Stop also affect the systems on the nodes below. Deactivating a system stops it and removes its particles.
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

// What happens when a system has stopped and there are no particles left, including those of the systems below.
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

// The format in files. Code may change the settings at any time.
struct ParticleSettings {
  std::string Picture;
  bool AddsLight = false;

  float Duration = 1;  // the length of one round, in seconds
  bool Loop = false;
  bool Prewarm = false;  // starts with particles, as if it had been running before
  bool PlayOnEnable = true;
  float Rate = 0;       // per second
  float RateOnWay = 0;  // for each 100 units that the node moves, so that particles don't pile up while it stands still
  std::vector<ParticleBurst> Bursts;
  int MaxParticles = 500;

  Vector2 Lifetime{1, 1};
  Vector2 Size{32, 32};
  Vector2 Speed;
  Vector2 Direction{0, 360};  // degrees anticlockwise from the right
  Vector2 Spin;               // degrees per second
  float Gravity = 0;
  float Drag = 0;    // how fast the particles slow down, per second
  float Wander = 0;  // the speed of additional random movement
  Curve SizeOverLife{{{0, 1}}};
  Curve AlphaOverLife{{{0, 1}, {0.7f, 1}, {1, 0}}};
  float TrailLifetime = 0;    // each particle shows its way during the last seconds
  Weak<Node> Target;          // the node to which all particles move during their life
  bool InWorldSpace = false;  // particles keep their place when the node moves

  float SimulationSpeed = 1;
  bool IsRealTime = false;
  ParticleStopAction StopAction = ParticleStopAction::None;
};

class ParticleSystem final : public Graphic, public ParticleSettings {
 public:
  ParticleSystem() { SetTakesTaps(false); }

  // Does nothing if the system is already emitting.
  void Play();
  void Stop(ParticleStop how = ParticleStop::StopEmitting);
  void Restart();
  // These three affect only this system.
  void Emit(int count);
  void Clear() { _particles.clear(); }
  int ParticleCount() const { return static_cast<int>(_particles.size()); }

  bool IsEmitting() const { return _isEmitting; }
  // Whether this system or one below it is emitting or has particles.
  bool IsAlive() const;

  // Raised if the stop action is Callback.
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
    float Phase;  // in degrees; the first angle, and the start of the random movement
    float Age = 0;
    std::array<Vector2, TrailPoints> Trail = {};  // the latest position first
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
  bool _isPlaying = false;  // true until the stop action has run
  float _time = 0;
  float _owed = 0;  // the fraction of a particle that must still be emitted
  float _sinceTrailPoint = 0;
  Vector2 _place;  // the node's position up to which RateOnWay has been applied
  Ref<const Surface> _pixels;
};

}  // namespace platform
