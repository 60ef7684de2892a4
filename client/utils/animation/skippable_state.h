// A state of an animator that a sequence waits for, and that the player may tap through. The wait completes after the
// late update of the frame in which the state is left or has played far enough. It is cancelled by the bound token and
// by the animator's destruction, and has no time-out. A token counts for one wait.
#pragma once

#include <memory>

#include "platform/async/answer.h"
#include "platform/core/described.h"
#include "platform/core/enumeration.h"
#include "platform/core/type_name.h"
#include "platform/motion/state_behaviour.h"

namespace client {

// All that doesn't depend on the enumeration.
class SkippableStateBase : public platform::StateBehaviour {
 public:
  platform::Task<> GetTask();
  void SetCancellationToken(platform::CancellationToken cancellationToken);
  // Cancels a pending wait.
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

// A screen derives its own from this, and lists it with RegisterMarks.
template <platform::NamedEnumeration T>
class SkippableAnimationState : public SkippableStateBase {
 public:
  using TagType = T;

  T AnimationType() const { return _animationType; }
  // As a mark, it completes with its clip.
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
