/*
 * Runs functions over time, one step per frame. A Tween is a handle, and its copies share one
 * State, which the constructor adds to the application's RunningTweens. Each frame, a State passes
 * its eased progress to Step; at the end it calls OnComplete and then completes Ended, on which
 * the waiting functions rest. The setters change a tween while it is active and do nothing
 * afterwards.
 */
#include "platform/motion/tween.h"

#include <algorithm>

#include "platform/async/application.h"

namespace platform {

struct Tween::State : Object {
  bool IsActive = true;
  float Seconds = 0;
  float Elapsed = 0;
  float Speed = 1;
  platform::Clock Clock = platform::Clock::Scaled;
  TweenEase Shape = Ease::OutQuad;
  std::function<void(float)> Step;
  std::function<void()> OnComplete;
  // Is compared by address and not followed. BoundTo is what notices that the object is gone.
  const Mortal* Target = nullptr;
  std::vector<Weak<const Mortal>> BoundTo;
  TaskSource<> Ended;

  // Skips OnComplete, but completes Ended normally, so waiting code continues without an
  // exception.
  void Kill() {
    IsActive = false;
    Ended.Complete();
  }

  void Advance(const MainLoop& loop) {
    // One lost object is enough. This has to come before Step, which may hold a plain reference to
    // the object.
    if (std::ranges::count(BoundTo, Weak<const Mortal>()) > 0) return Kill();
    Elapsed += loop.DeltaSeconds(Clock) * Speed;
    // Written as a negation so that a duration of 0, or one that is not a number, also ends the
    // tween.
    const bool isLast = !(Elapsed < Seconds);
    // The last step of an ease passes exactly 1, since the exponential ones would miss it
    // slightly. A curve may end at another value, so it is evaluated at 1.
    Step(isLast && !Shape.UseCurve() ? 1 : Shape.Evaluate(isLast ? 1 : Elapsed / Seconds));
    // If Step itself killed the tween, IsActive is already false and OnComplete must not run.
    if (!isLast || !std::exchange(IsActive, false)) return;
    if (OnComplete) OnComplete();
    Ended.Complete();
  }
};

namespace {

class RunningTweens {
 public:
  void Add(Ref<Tween::State> tween) {
    // Fails at once, because no further frame would end the tween.
    if (Application::GetLifetime().IsClosed()) return Abandon(*tween);
    _tweens.push_back(std::move(tween));
  }

  void KillOf(const Mortal& target) {
    for (std::size_t i = 0, count = _tweens.size(); i < count; ++i) {
      // The additional Ref keeps the state alive while code that reacts to its end runs.
      if (_tweens[i]->Target == &target) Ref(_tweens[i])->Kill();
    }
  }

 private:
  static void Abandon(Tween::State& tween) {
    tween.IsActive = false;
    tween.Ended.Fail(std::make_exception_ptr(ScopeClosed()));
  }

  // A tween that is started when another one ends waits for the next frame.
  void Advance() {
    for (std::size_t i = 0, count = _tweens.size(); i < count; ++i) {
      // A copy, because a step can start tweens and so move the vector's contents.
      const Ref<Tween::State> tween = _tweens[i];
      if (!tween->IsActive) continue;
      bool hasFailed = true;
      RunGuarded([&] {
        tween->Advance(Application::Loop());
        hasFailed = false;
      });
      // A step that throws is not tried again in the next frame. If OnComplete threw, this also
      // completes Ended, which Advance didn't reach.
      if (hasFailed) tween->Kill();
    }
    // Ended tweens release their functions, because a handle may be kept much longer.
    for (std::size_t i = 0; i < _tweens.size(); ++i) {
      // Is separate from the removal below, because destroying captured objects can run code that
      // adds tweens.
      if (const Ref<Tween::State> tween = _tweens[i]; !tween->IsActive)
        tween->Step = nullptr, tween->OnComplete = nullptr;
    }
    std::erase_if(_tweens, [](const Ref<Tween::State>& tween) { return !tween->IsActive; });
  }

  std::vector<Ref<Tween::State>> _tweens;
  FrameStep _step = Application::Loop().EveryFrame(FramePhase::Routines, [this] { Advance(); });
  CancellationRegistration _ending = Application::GetLifetime().Token().OnCancelled([this] {
    for (const Ref<Tween::State>& tween : std::vector(_tweens)) Abandon(*tween);
  });
};

Task<> WaitWhileAlive(Task<> tween, Weak<const Mortal> object) {
  // A killed tween ends like a finished one, so the object itself shows which case it was.
  co_await tween;
  if (!object) throw CancelledException("The object that a tween was bound to is being destroyed");
}

Task<> WaitOrKill(Tween tween, CancellationToken token) {
  // A tween that has already ended counts as done, even if the token is cancelled.
  if (!tween.IsActive()) co_return;
  token.ThrowIfCancelled();
  const CancellationRegistration killing = token.OnCancelled([tween] { tween.Kill(); });
  co_await tween;
  // Kill completes the wait normally, so the cancellation has to be raised here.
  token.ThrowIfCancelled();
}

}  // namespace

Tween::Tween() = default;
Tween::Tween(const Tween& other) = default;
Tween& Tween::operator=(const Tween& other) = default;
Tween::~Tween() = default;

Tween::Tween(float seconds, std::function<void(float)> step) : _state(Make<State>()) {
  _state->Seconds = seconds;
  _state->Step = std::move(step);
  PerApplication<RunningTweens>().Add(_state);
}

Tween Tween::SetEase(TweenEase ease) const {
  if (IsActive()) _state->Shape = std::move(ease);
  return *this;
}

Tween Tween::SetClock(Clock clock) const {
  if (IsActive()) _state->Clock = clock;
  return *this;
}

Tween Tween::SetSpeed(float factor) const {
  if (IsActive()) _state->Speed = factor;
  return *this;
}

Tween Tween::SetTarget(const Mortal& target) const {
  if (!IsActive()) return *this;
  // A second call replaces the target for KillTweensOf, but the tween stays bound to the first one
  // too.
  _state->Target = &target;
  _state->BoundTo.emplace_back(target);
  return *this;
}

Tween Tween::OnComplete(std::function<void()> action) const {
  if (IsActive()) _state->OnComplete = std::move(action);
  return *this;
}

bool Tween::IsActive() const { return _state && _state->IsActive; }

void Tween::Kill() const {
  if (IsActive()) Ref(_state)->Kill();
}

Task<> Tween::Wait() const { return _state ? _state->Ended.Task() : Task<>::CompletedTask(); }

Task<> Tween::BindToSceneObject(Weak<const Mortal> object, bool suppressCancellation) const {
  if (IsActive()) _state->BoundTo.push_back(object);
  if (!object) Kill();
  return suppressCancellation ? Wait() : WaitWhileAlive(Wait(), object);
}

Task<> Tween::WithCancellationImmediateKill(CancellationToken token) const {
  return WaitOrKill(*this, std::move(token));
}

void KillTweensOf(const Mortal& target) { PerApplication<RunningTweens>().KillOf(target); }

float Punch(float fraction, float seconds, int vibrato, float elasticity) {
  // The default punch of 10 per second for 0.3 seconds has 3 swings, which turn at 1, -2/3 and 0.
  const int swings = std::max(2, static_cast<int>(static_cast<float>(vibrato) * seconds));
  const auto turningPoint = [&](int swing) {
    if (swing < 0) return 0.0f;
    const float reach = swing >= swings - 1 ? 0 : 1 - static_cast<float>(swing) / static_cast<float>(swings);
    return swing % 2 == 0 ? reach : -reach * std::clamp(elasticity, 0.0f, 1.0f);
  };
  // The first swing takes one share of the time, the second takes two, and so on.
  float shares = fraction * static_cast<float>(swings * (swings + 1) / 2);
  // With 3 swings there are 6 shares. A fraction of 0.5 gives 3: one for the first swing and two
  // for the second, which is then at its turning point.
  int swing = 0;
  while (swing < swings - 1 && shares > static_cast<float>(swing + 1)) shares -= static_cast<float>(++swing);
  const float along = std::min(shares / static_cast<float>(swing + 1), 1.0f);
  return Blend(turningPoint(swing - 1), turningPoint(swing), Evaluate(Ease::OutQuad, along));
}

}  // namespace platform
