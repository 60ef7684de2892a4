// A state of an animator for which code waits, and which the player can skip with a tap. The wait completes after the
// late update of the frame in which the state is left or has played far enough. It is cancelled by its token or when
// the animator is destroyed. There is no time-out. Each token is used for one wait only.
#pragma once

#include <memory>

#include "platform/async/answer.h"
#include "platform/core/described.h"
#include "platform/core/enumeration.h"
#include "platform/core/type_name.h"
#include "platform/motion/state_behaviour.h"

namespace client {

// The part that doesn't depend on the enumeration.
class SkippableStateBase : public platform::StateBehaviour {
 public:
  platform::Task<> GetTask();
  void SetCancellationToken(platform::CancellationToken cancellationToken);
  // Cancels the present wait.
  void Dispose() { Settle(false); }

  void OnStateEnter(platform::Animator& animator, const platform::AnimatorStateInfo& state) override;
  void OnStateUpdate(platform::Animator& animator, const platform::AnimatorStateInfo& state) override;
  void OnStateExit(platform::Animator& animator, const platform::AnimatorStateInfo& state) override;
  void OnDestroy() override { Dispose(); }
  void Check(const platform::StateOutlook& state, platform::Problems& problems) const override;
  static void Describe(platform::Description<SkippableStateBase>& type);

 protected:
  bool _callCompleteOnAnimationDurationEnd = false;
  float _normalizedTimeExit = 1;

 private:
  platform::Task<> CallCompleted();
  void Settle(bool isCompleted);

  std::unique_ptr<platform::Answer<bool>> _pending;
  platform::CancellationToken _cancellationToken;
  platform::CancellationRegistration _skipping;
};

// Screens derive classes for their own enumerations, and register them with RegisterMarks.
template <platform::NamedEnumeration T>
class SkippableAnimationState : public SkippableStateBase {
 public:
  using TagType = T;

  T AnimationType() const { return _animationType; }
  // Turns the behaviour into a mark, which completes when its clip ends.
  void BecomeMark(T type) {
    _animationType = type;
    _callCompleteOnAnimationDurationEnd = true;
  }

  std::string Tag() const override {
    return platform::ShortTypeName(typeid(*this)) + "." + platform::ToString(_animationType);
  }
  static void Describe(platform::Description<SkippableAnimationState>& type) {
    type.template Base<SkippableStateBase>().template Member<&SkippableAnimationState::_animationType>(
        "_animationType");
  }

 private:
  T _animationType{};
};

}  // namespace client
