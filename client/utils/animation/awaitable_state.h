// Lets a screen go on when its animator has got somewhere:
//
//   _animator->SetTrigger("Close");
//   co_await *GetAwaitableFinishState(*_animator);
//
// A behaviour completes when its state is left, or entered, or has played far enough. Waiters hear of it after that
// frame's late update, also those who began to wait later in the frame. A wait never fails: when it times out, or the
// animator is destroyed, an error is logged and it gives the enumeration's zero. It ends with the waiter's scope.
#pragma once

#include <cstdint>
#include <memory>

#include "platform/async/answer.h"
#include "platform/async/task_extensions.h"
#include "platform/core/enumeration.h"
#include "platform/core/type_name.h"
#include "platform/motion/animator.h"

namespace client {

// All that doesn't depend on the enumeration.
class AwaitableStateBase : public platform::StateBehaviour {
 public:
  // These two end a pending wait at once: as completed, and as timed out.
  void DisposeManually() { Settle(true); }
  void Dispose() { Settle(false); }

  void OnStateEnter(platform::Animator& animator, const platform::AnimatorStateInfo& state) override;
  void OnStateUpdate(platform::Animator& animator, const platform::AnimatorStateInfo& state) override;
  void OnStateExit(platform::Animator& animator, const platform::AnimatorStateInfo& state) override;
  void OnDestroy() override { Dispose(); }
  void Check(const platform::StateOutlook& state, platform::Problems& problems) const override;
  static void Describe(platform::Description<AwaitableStateBase>& type);

 protected:
  virtual std::string TypeName() const = 0;
  // How far the state has to play, if that completes it.
  virtual std::optional<float> Threshold() const;
  // False for a time-out.
  platform::Task<bool> WaitForCompletion();
  static platform::Task<> EndOfFrame();

  bool _completeOnEnter = false;
  float _timeoutSeconds = 3;  // scaled
  bool _callCompleteOnAnimationDurationEnd = false;
  float _normalizedTimeExit = 1;

 private:
  platform::Task<> CallCompleted(platform::Animator& animator);
  void Settle(bool isCompleted);

  std::unique_ptr<platform::Answer<bool>> _pending;
  bool _hasListeners = false;
};

// A screen derives its own from this, and lists it with RegisterMarks.
template <platform::NamedEnumeration T>
class AwaitableStateMachineBehaviour : public AwaitableStateBase {
 public:
  using TagType = T;

  T Type() const { return _type; }
  // As a mark, it completes with its clip.
  void BecomeMark(T type) {
    _type = type;
    _callCompleteOnAnimationDurationEnd = true;
  }

  platform::Task<T> GetTaskPostLastUpdate() { co_return co_await WaitForCompletion() ? _type : T(); }
  // Cancelled when the context is destroyed.
  platform::Task<T> GetTaskPostLastUpdate(platform::Node& context) {
    return platform::AbandonOn(GetTaskPostLastUpdate(), context.DestroyToken());
  }
  // Goes on at the end of that frame.
  platform::Task<T> GetTaskWithWaitForNextUpdate() {
    const T value = co_await GetTaskPostLastUpdate();
    co_await EndOfFrame();
    co_return value;
  }
  platform::TaskAwaiter<T> operator co_await() { return GetTaskPostLastUpdate().operator co_await(); }

  std::string Tag() const override { return platform::ShortTypeName(typeid(*this)) + "." + TypeName(); }
  static void Describe(platform::Description<AwaitableStateMachineBehaviour>& type) {
    type.template Base<AwaitableStateBase>().template Member<&AwaitableStateMachineBehaviour::_type>("_type");
  }

 protected:
  std::string TypeName() const override { return platform::ToString(_type); }

  T _type{};
};

enum class OneBehaviorForAnimatorAwaitableStates : std::int32_t { Enter = 1, Exit, Finished };
constexpr auto ValuesOf(OneBehaviorForAnimatorAwaitableStates) {
  using enum OneBehaviorForAnimatorAwaitableStates;
  return platform::Enumeration<Enter, Exit, Finished>;
}

// For animators that need no enumeration of their own: the marks Enter, Exit and Finished.
class AnimatorOneBehaviourAwaitableStateMachineBehaviour final
    : public AwaitableStateMachineBehaviour<OneBehaviorForAnimatorAwaitableStates> {
 public:
  void BecomeMark(OneBehaviorForAnimatorAwaitableStates type);
  static void Describe(platform::Description<AnimatorOneBehaviourAwaitableStateMachineBehaviour>& type);

 private:
  std::optional<float> Threshold() const override;
};

// Lets files write `marks: [ChestBehaviour.Opened]`; for skippable states too.
template <class Behaviour>
void RegisterMarks(const std::string& prefix = platform::ShortTypeName(typeid(Behaviour)) + ".") {
  for (const auto& named : platform::NamedValues<typename Behaviour::TagType>()) {
    platform::RegisterMark(prefix + std::string(named.Name), [tag = named.Value] {
      const auto behaviour = platform::Make<Behaviour>();
      behaviour->BecomeMark(tag);
      return behaviour;
    });
  }
}

// Absent where the animator has none.
template <class Behaviour>
platform::Ref<Behaviour> GetAwaitableState(platform::Animator& animator, typename Behaviour::TagType state) {
  for (const platform::Ref<Behaviour>& behaviour : animator.GetBehaviours<Behaviour>()) {
    if (behaviour->Type() == state) return behaviour;
  }
  return nullptr;
}

// These also log that.
using AwaitableMark = platform::Ref<AnimatorOneBehaviourAwaitableStateMachineBehaviour>;
AwaitableMark GetAwaitableEnterState(platform::Animator& animator);
AwaitableMark GetAwaitableExitState(platform::Animator& animator);
AwaitableMark GetAwaitableFinishState(platform::Animator& animator);

}  // namespace client
