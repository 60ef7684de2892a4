#include "platform/motion/animator.h"

#include "platform/async/application.h"
#include "platform/core/log.h"
#include "platform/motion/animator_machine.h"
#include "platform/scene/component_type.h"
#include "platform/scene/problems.h"
#include "platform/sound/audio_clip.h"

namespace platform {

class RunningAnimators {
 public:
  void Add(Animator& animator) {
    if (!std::exchange(animator._isInList, true)) _animators.emplace_back(animator);
    _hasNewcomers = true;
  }

 private:
  // If an animator activates another one, that one is updated in the same frame.
  template <class Visit>
  void ForEachRunning(Visit visit) {
    for (std::size_t i = 0; i < _animators.size(); ++i) {
      const Ref<Animator> animator = _animators[i].Lock();
      if (animator && animator->IsActiveAndEnabled()) RunGuarded([&] { visit(*animator); });
    }
  }

  void AdvanceAll() {
    const MainLoop& loop = Application::Loop();
    ForEachRunning([&loop](Animator& animator) {
      animator.Advance(loop.DeltaSeconds(animator.IsRealTime ? Clock::Real : Clock::Scaled) * animator.Speed());
    });
    std::erase_if(_animators, [](const Weak<Animator>& animator) {
      return !animator || !(animator->_isInList = animator->IsActiveAndEnabled());
    });
  }

  void PoseNewcomers() {
    if (!std::exchange(_hasNewcomers, false)) return;
    ForEachRunning([](Animator& animator) {
      if (!animator.Machine().HasStarted()) animator.Advance(0);
    });
  }

  std::vector<Weak<Animator>> _animators;
  bool _hasNewcomers = false;
  FrameStep _steps[3] = {
      Application::Loop().EveryFrame(FramePhase::Animators, [this] { AdvanceAll(); }),
      Application::Loop().EveryFrame(FramePhase::PostLateUpdate, [this] { PoseNewcomers(); }),
      Application::Loop().EveryFrame(FramePhase::EndOfFrame, [this] { PoseNewcomers(); }),
  };
};

void AnimatorState::Describe(Description<AnimatorState>& type) {
  type.Member<&AnimatorState::When>("when")
      .Member<&AnimatorState::Seconds>("seconds")
      .Member<&AnimatorState::Loop>("loop")
      .Member<&AnimatorState::Fade>("fade")
      .Member<&AnimatorState::Play>("play")
      .Member<&AnimatorState::Calls>("calls")
      .Member<&AnimatorState::Sound>("sound")
      .Member<&AnimatorState::Then>("then")
      .Member<&AnimatorState::To>("to")
      .Member<&AnimatorState::Marks>("marks")
      .Member<&AnimatorState::Behaviours>("behaviours");
}

void AnimatorLayer::Describe(Description<AnimatorLayer>& type) {
  type.Member<&AnimatorLayer::States>("states").Member<&AnimatorLayer::Weight>("weight");
}

void Animator::Describe(Description<Animator>& type) {
  type.Member<&Animator::States>("states")
      .Member<&Animator::Layers>("layers")
      .Member<&Animator::Shows>("shows")
      .Member<&Animator::By>("by")
      .Member<&Animator::IsRealTime>("realTime")
      .Member<&Animator::_speed>("speed");
}

Animator::Animator(AnimatorDefinition definition) : AnimatorDefinition(std::move(definition)) {}

Animator::~Animator() = default;

AnimatorMachine& Animator::Machine() {
  if (_machine) return *_machine;
  Problems problems;
  problems.Place = GetNode().ToString();
  _machine = std::make_unique<AnimatorMachine>(*this, GetNode(), problems);
  for (const std::string& line : problems.Lines()) Log::Error(line, this);
  for (const Ref<StateBehaviour>& behaviour : _machine->Behaviours) {
    UntilDestroyed().Add(Subscription([behaviour] { behaviour->OnDestroy(); }));
  }
  return *_machine;
}

void Animator::Check(Problems& problems) const {
  AnimatorMachine(*this, GetNode(), problems).CheckBehaviours(problems);
}

std::vector<Ref<StateBehaviour>> Animator::AllBehaviours() { return Machine().Behaviours; }

void Animator::OnEnable() {
  // Created now, because it stores the values at rest, and nothing has been moved or hidden yet.
  Machine();
  PerApplication<RunningAnimators>().Add(*this);
}

void Animator::OnDisable() {
  if (!GetNode().IsActive()) Machine().Rewind();
}

void Animator::SetInteger(std::string_view parameter, std::int32_t value) {
  if (!GetNode().IsActive()) return;
  AnimatorParameters::Parameter& named = Machine().Parameters[parameter];
  named.Value = value;
  named.IsTrigger = false;
}

void Animator::SetTrigger(std::string_view parameter) {
  SetInteger(parameter, 1);
  Machine().Parameters[parameter].IsTrigger = GetNode().IsActive();
}

std::int32_t Animator::GetInteger(std::string_view parameter) { return Machine().Parameters[parameter].Value; }

void Animator::SetLayerWeight(int layer, float weight) { Machine().SetWeight(layer, weight); }

AnimatorStateInfo Animator::CurrentState(int layer) { return Machine().CurrentState(layer); }

void Animator::Play(std::string_view state, float normalizedTime, int layer) {
  if (GetNode().IsActive()) Machine().Play(*this, state, normalizedTime, layer);
}

void Animator::Advance(float seconds) {
  if (IsDestroyed() || !GetNode().IsActive()) return;
  const Ref<Animator> kept(this);
  const Lifetime::Entered entered(*Owner());
  Machine().Advance(*this, seconds);
}

void Animator::Rebind() {
  Machine().Rewind();
  if (IsActiveAndEnabled()) PerApplication<RunningAnimators>().Add(*this);
}

void Animator::Reset() {
  if (!GetNode().IsActiveSelf()) Log::Error("Animator won't always reset correctly when it's inactive", this);
  Rebind();
  Advance(0);
}

void Animator::SetCurrentAnimationNormalizedTime(float skipToNormalizedTime) {
  if (!Machine().HasStarted()) Advance(0);
  if (Machine().HasStarted()) Play(CurrentState().Name, skipToNormalizedTime);
  Advance(0);
}

Routine Animator::PlayClip(std::string state, bool isReversed, float speed, std::function<void()> onComplete) {
  SetSpeed(isReversed ? -speed : speed);
  Play(state, isReversed ? 1 : 0);
  if (!onComplete) co_return;
  co_yield WaitForSeconds{CurrentState().Length / speed};
  onComplete();
}

}  // namespace platform
