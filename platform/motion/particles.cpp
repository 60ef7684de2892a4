/*
 * Simulates and draws short-lived pictures that start in a node's rectangle. LateUpdate drives a
 * system: Simulate moves and ages the particles, removes the expired ones and lets EmitFor add new
 * ones. Draw then turns what is left into stamps. Two flags carry the state: _isEmitting ends with
 * the last round or a stop, while _isPlaying lasts until the particles here and below are gone and
 * Finish has run the stop action.
 */
#include "platform/motion/particles.h"

#include "platform/async/application.h"
#include "platform/core/random.h"
#include "platform/scene/component_type.h"
#include "platform/ui/theme.h"

namespace platform {
namespace {

constexpr float LongestParticleStep = 1;  // after a long frame, older particles are not needed
// Also the shortest lifetime of a particle. It keeps the loop in EmitFor moving forward and the
// division of age by lifetime away from zero.
constexpr float ShortestRound = 0.01f;

float DrawFrom(Vector2 range) { return Random::Range(range.X, range.Y); }
Vector2 Heading(float degrees) { return Affine::Rotation(degrees).XAxis; }

bool HasLiveParticles(const Node& node) {
  const Ptr<ParticleSystem> system = node.Get<ParticleSystem>();
  return (system && (system->IsEmitting() || system->ParticleCount() > 0)) ||
         std::ranges::any_of(node.Children(), [](const Ref<Node>& child) { return HasLiveParticles(*child); });
}

}  // namespace

void ParticleBurst::Describe(Description<ParticleBurst>& type) {
  type.Members<&ParticleBurst::Time, &ParticleBurst::Count>().Tagged(Shorthand{"Count"});
}

void ParticleSystem::Play() {
  for (const Ptr<ParticleSystem> system : GetNode().GetAllInChildren<ParticleSystem>()) system->Begin();
}

void ParticleSystem::Stop(ParticleStop how) {
  for (const Ptr<ParticleSystem> system : GetNode().GetAllInChildren<ParticleSystem>()) system->Halt(how);
}

void ParticleSystem::Restart() {
  // Has to come first, because Begin ignores a system that is still emitting.
  Stop(ParticleStop::StopEmittingAndClear);
  Play();
}

bool ParticleSystem::IsAlive() const { return HasLiveParticles(GetNode()); }

void ParticleSystem::OnEnable() {
  if (PlayOnEnable) Begin();
}

void ParticleSystem::OnDisable() {
  Halt(ParticleStop::StopEmittingAndClear);
  // Without this, the stop action could still run for a system that was merely deactivated.
  _isPlaying = false;
}

void ParticleSystem::Begin() {
  if (_isEmitting || !IsEnabled() || !GetNode().IsActive()) return;
  _isEmitting = _isPlaying = true;
  _time = _owed = 0;
  // Movement before the start must not count for RateOnWay.
  _place = GetNode().Position();
}

void ParticleSystem::Halt(ParticleStop how) {
  // _isPlaying stays true, so that LateUpdate can still run the stop action after the last
  // particle.
  _isEmitting = false;
  if (how == ParticleStop::StopEmittingAndClear) Clear();
}

void ParticleSystem::LateUpdate() {
  if (!_isPlaying && _particles.empty()) return;
  // Done here because the node has its final size only now.
  if (Prewarm && _isEmitting && _time == 0 && _particles.empty()) {
    // Covers the longest lifetime in small steps: for 2 seconds, 40 steps of 0.05.
    constexpr int Steps = 40;
    for (int step = 0; step < Steps; ++step) Simulate(Lifetime.Y / Steps);
  }
  const float seconds = Application::Loop().DeltaSeconds(IsRealTime ? Clock::Real : Clock::Scaled) * SimulationSpeed;
  if (seconds > 0) Simulate(std::min(seconds, LongestParticleStep));
  if (_isPlaying && !_isEmitting && _particles.empty() && !IsAlive()) Finish();
}

void ParticleSystem::Simulate(float seconds) {
  _sinceTrailPoint += seconds;
  // Spreads the points over the trail's time: with 8 points and 0.4 seconds, one is stored every
  // 0.05 seconds.
  const bool marksTrail = TrailLifetime > 0 && _sinceTrailPoint >= TrailLifetime / TrailPoints;
  if (marksTrail) _sinceTrailPoint = 0;
  const std::optional<Vector2> target = TargetPoint();
  // The exponential makes drag independent of the frame rate: two half steps keep the same share
  // of the speed as one whole step.
  const float kept = std::exp(-Drag * seconds);
  for (Particle& particle : _particles) {
    if (marksTrail) {
      std::shift_right(particle.Trail.begin(), particle.Trail.end(), 1);
      particle.Trail.front() = ShownAt(particle, target);
    }
    particle.Age += seconds;
    particle.Velocity = particle.Velocity * kept - Vector2{0, Gravity * seconds};
    // The direction swings up to 140 degrees to either side of the particle's phase. The drift
    // changes the position and not the velocity, so drag doesn't slow it.
    const Vector2 drift =
        Wander == 0 ? Vector2() : Heading(particle.Phase + 140 * std::sin(particle.Phase + particle.Age));
    particle.Position += (particle.Velocity + drift * Wander) * seconds;
  }
  // Runs before emission to make room below MaxParticles, and keeps age below lifetime for
  // drawing.
  std::erase_if(_particles, [](const Particle& particle) { return particle.Age >= particle.Lifetime; });
  if (_isEmitting) EmitFor(seconds);
}

void ParticleSystem::EmitFor(float seconds) {
  const Vector2 place = GetNode().Position();
  // A RateOnWay of 5 and a move of 200 units owe 10 particles.
  _owed += RateOnWay / 100 * (place - std::exchange(_place, place)).Length();
  const float round = std::max(Duration, ShortestRound);
  // One step can cross the end of a round. With a duration of 1, a time of 0.9 and a step of 0.3,
  // the first pass runs to 1, and a looping system spends the other 0.2 in the next round.
  while (seconds > 0 && _isEmitting) {
    const bool endsRound = _time + seconds >= round;
    const float end = endsRound ? round : _time + seconds;
    for (const ParticleBurst& burst : Bursts) {
      // The end is excluded, so a burst exactly between two steps fires once, in the later one.
      // Bursts timed at or after the end of the round fire with its last step.
      if (burst.Time >= _time && (burst.Time < end || endsRound)) Emit(burst.Count);
    }
    // The fraction carries over: at 30 per second and 60 frames per second, every second frame
    // emits one. The upper limit keeps the conversion to int in range.
    _owed = std::clamp(_owed + Rate * (end - _time), 0.0f, 1e6f);
    Emit(static_cast<int>(_owed));
    // Whole particles are paid off even if MaxParticles kept them from appearing, so they don't
    // follow later in a rush.
    _owed -= std::floor(_owed);
    seconds = endsRound ? seconds - (round - _time) : 0;
    _time = endsRound ? 0 : end;
    _isEmitting = Loop || !endsRound;
  }
}

void ParticleSystem::Emit(int count) {
  const Affine toSpace = InWorldSpace ? GetNode().WorldTransform() : Affine();
  for (; count > 0 && ParticleCount() < MaxParticles; --count) {
    Particle& particle = _particles.emplace_back();
    particle.Position = toSpace.Apply(GetNode().LocalRect().At({Random::Value(), Random::Value()}));
    const Vector2 heading = Heading(DrawFrom(Direction));
    particle.Velocity = toSpace.ApplyToDirection(heading * DrawFrom(Speed));
    particle.Lifetime = std::max(DrawFrom(Lifetime), ShortestRound);
    particle.Size = DrawFrom(Size);
    particle.Spin = DrawFrom(Spin);
    particle.Phase = DrawFrom({0, 360});
    // Until real points are stored, the trail lies at the start and not at the origin.
    particle.Trail.fill(particle.Position);
  }
}

void ParticleSystem::Finish() {
  // Is reset before the actions, so that a handler of Stopped can call Play without its new run
  // being marked as finished.
  _isPlaying = false;
  if (StopAction == ParticleStopAction::Disable) GetNode().SetActive(false);
  if (StopAction == ParticleStopAction::Destroy) GetNode().Destroy();
  if (StopAction == ParticleStopAction::Callback) Stopped.SafeInvoke();
}

std::optional<Vector2> ParticleSystem::TargetPoint() const {
  if (!Target) return std::nullopt;
  // Must be in the same space as the particles' positions, because ShownAt blends the two.
  return InWorldSpace ? Target->Position() : GetNode().ToLocal(Target->Position());
}

// The particle first moves freely, and is then pulled towards the target more and more.
Vector2 ParticleSystem::ShownAt(const Particle& particle, std::optional<Vector2> target) {
  if (!target) return particle.Position;
  // At half its life a particle is shown an eighth of the way to the target. Its stored position
  // isn't changed by this pull.
  return Lerp(particle.Position, *target, Evaluate(Ease::InCubic, particle.Age / particle.Lifetime));
}

void ParticleSystem::Draw(Sheet& sheet) {
  Pictures& pictures = TheTheme().Pictures;
  const Ref<const platform::Picture> picture = _particles.empty() ? nullptr : pictures.Find(Picture);
  if (!picture || Size.Y <= 0) return;
  // All particles share one surface with the largest size.
  const Vector2 largest = picture->Size() * (Size.Y / picture->Size().X);
  // Size is the width, and the height follows the picture: for a Size.Y of 40, a picture of 64 by
  // 32 becomes 40 by 20.
  _pixels = pictures.Ordered(*picture, largest, sheet.Density());
  if (_pixels) _pixels = pictures.Tinted(_pixels, {.Multiply = Color().WithAlpha(1)});
  if (!_pixels) return;
  const Rect area = picture->Extent(Rect::Around({}, largest));
  const std::optional<Vector2> target = TargetPoint();

  for (const Particle& particle : _particles) {
    const float life = particle.Age / particle.Lifetime;
    const float scale = particle.Size / Size.Y * SizeOverLife.Evaluate(life);
    // Particles without spin stay upright instead of showing their random phase.
    const float angle = particle.Spin == 0 ? 0 : particle.Phase + particle.Spin * particle.Age;
    const auto put = [&](Vector2 position, float share) {
      const Stamp stamp{.Source = _pixels,
                        .Paint = {.A = AlphaOverLife.Evaluate(life) * share},
                        .Area = area,
                        .Transform = Affine::Placement(position, {0, 0, angle}, Vector2{scale, scale} * share),
                        .AddsLight = AddsLight};
      InWorldSpace ? sheet.AddOnPlane(stamp) : sheet.Add(stamp);
    };
    // Goes from the oldest point to the latest, and the particle itself comes last. Opacity and
    // size shrink together along the trail, from 8/9 at the latest point to 1/9 at the oldest.
    for (int point = TrailLifetime > 0 ? TrailPoints : 0; point > 0; --point) {
      put(particle.Trail[point - 1], 1 - static_cast<float>(point) / (TrailPoints + 1));
    }
    put(ShownAt(particle, target), 1);
  }
}

void ParticleSystem::Check(Problems&) const { TheTheme().Pictures.Get(Picture); }

void ParticleSystem::Describe(Description<ParticleSystem>& type) {
  using Self = ParticleSystem;
  type.Base<Graphic>()
      .Members<&Self::Picture, &Self::AddsLight, &Self::Duration, &Self::Loop, &Self::Prewarm, &Self::PlayOnEnable,
               &Self::Rate, &Self::RateOnWay, &Self::Bursts, &Self::MaxParticles, &Self::Lifetime, &Self::Size,
               &Self::Speed, &Self::Direction, &Self::Spin, &Self::Gravity, &Self::Drag, &Self::Wander,
               &Self::SizeOverLife, &Self::AlphaOverLife, &Self::TrailLifetime, &Self::Target, &Self::InWorldSpace,
               &Self::SimulationSpeed>()
      .Member<&Self::IsRealTime>("RealTime")
      .Members<&Self::StopAction>()
      .Tagged(Optional{"Target"})
      .Tagged(Operation::Of<&Self::Play>())
      .Tagged(Operation::Of<&Self::Restart>());
}

}  // namespace platform
