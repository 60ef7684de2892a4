// Components and behaviours that change how an animator starts.
#pragma once

#include <cstdint>
#include <string>

#include "platform/core/enumeration.h"
#include "platform/motion/animator.h"

namespace client {

// An animator loses its parameters while it is inactive. This component remembers them and sets them again whenever it
// is enabled. A trigger is remembered only until then.
class EnableAwareAnimator : public platform::Component {
 public:
  EnableAwareAnimator() = default;
  explicit EnableAwareAnimator(platform::Animator& animator) : _animator(animator) {}

  platform::Animator& Animator() const { return *_animator; }

  void SetInteger(const std::string& parameter, std::int32_t value);
  void SetBool(const std::string& parameter, bool value) { SetInteger(parameter, value); }
  void SetTrigger(const std::string& parameter);
  virtual void SyncAnimatorState();
  void ResetAndKeepParameters();

  static void Describe(platform::Description<EnableAwareAnimator>& type);

 protected:
  void OnEnable() override { SyncAnimatorState(); }

 private:
  platform::Weak<platform::Animator> _animator;
  platform::OrderedMap<std::string, std::int32_t> _params;
  platform::OrderedSet<std::string> _triggerParams;
};

// Restarts a figure's first clip whenever it is enabled.
class SkeletonResetOnEnable final : public platform::Component {
 public:
  static void Describe(platform::Description<SkeletonResetOnEnable>& type);

 private:
  void OnEnable() override { _skeletonGraphic->Reset(); }

  platform::Weak<platform::Animator> _skeletonGraphic;
};

enum class StartAnimationMode : std::int32_t {
  OnEnterOnce,
  OnEnterEveryTimeIncludingLoop,
  OnEnterEveryTimeNotIncludingLoop
};
constexpr auto ValuesOf(StartAnimationMode) {
  using enum StartAnimationMode;
  return platform::Enumeration<OnEnterOnce, OnEnterEveryTimeIncludingLoop, OnEnterEveryTimeNotIncludingLoop>;
}

// Starts the clip of its state at a chosen or random point, so that equal things don't move at the same time.
class StartAnimationFromBehaviour final : public platform::StateBehaviour {
 public:
  StartAnimationFromBehaviour() = default;
  StartAnimationFromBehaviour(StartAnimationMode mode, float startFrom)
      : _startAnimationMode(mode), _isRandomTime(false), _startFrom(startFrom) {}

  float GetStartingNormalizedTime() const;

  void OnStateEnter(platform::Animator& animator, const platform::AnimatorStateInfo& state) override;
  void OnStateUpdate(platform::Animator& animator, const platform::AnimatorStateInfo& state) override;
  void OnStateExit(platform::Animator&, const platform::AnimatorStateInfo&) override { _prevNormalizedTime = 0; }
  static void Describe(platform::Description<StartAnimationFromBehaviour>& type);

 private:
  void RestartClip(platform::Animator& animator, const platform::AnimatorStateInfo& state);

  StartAnimationMode _startAnimationMode = StartAnimationMode::OnEnterEveryTimeNotIncludingLoop;
  bool _isRandomTime = true;
  float _startFrom = 0;
  bool _hasPlayedOnce = false;
  float _prevNormalizedTime = 0;
  bool _isCalledDueToThisScriptStateChange = false;
};

}  // namespace client
