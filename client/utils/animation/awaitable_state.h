// Lets code wait until an animator has reached a certain point:
//
//   _animator->SetTrigger("Close");
//   co_await *GetAwaitableFinishState(*_animator);
//
// A behaviour completes when its state is entered, is left or has played far enough. Waiting code continues after the
// late update of that frame, even if it began to wait later in the frame. A wait never fails: after a time-out, or if
// the animator is destroyed, an error is logged, and the result is the enumeration's zero. The wait ends with the scope
// of the waiting code.
#pragma once

#include <cstdint>
#include <memory>

#include "platform/async/answer.h"
#include "platform/async/task_extensions.h"
#include "platform/core/enumeration.h"
#include "platform/core/type_name.h"
#include "platform/motion/animator.h"

namespace client {

// The part that doesn't depend on the enumeration.
class AwaitableStateBase : public platform::StateBehaviour {
 public:
  // These two end a wait at once: the first as completed, the second as timed out.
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
  // The point of the clip that completes the behaviour. Absent if something else completes it.
  virtual std::optional<float> Threshold() const;
  // Returns false after a time-out.
  platform::Task<bool> WaitForCompletion();
  static platform::Task<> EndOfFrame();

  bool _completeOnEnter = false;
  float _timeoutSeconds = 3;  // in scaled time
  bool _callCompleteOnAnimationDurationEnd = false;
  float _normalizedTimeExit = 1;

 private:
  platform::Task<> CallCompleted(platform::Animator& animator);
  void Settle(bool isCompleted);

  std::unique_ptr<platform::Answer<bool>> _pending;
  bool _hasListeners = false;
};

// Screens derive classes for their own enumerations, and register them with RegisterMarks.
template <platform::NamedEnumeration T>
class AwaitableStateMachineBehaviour : public AwaitableStateBase {
 public:
  using TagType = T;

  T Type() const { return _type; }
  // Turns the behaviour into a mark, which completes when its clip ends.
  void BecomeMark(T type) {
    _type = type;
    _callCompleteOnAnimationDurationEnd = true;
  }

  platform::Task<T> GetTaskPostLastUpdate() { co_return co_await WaitForCompletion() ? _type : T(); }
  // Cancelled if `context` is destroyed.
  platform::Task<T> GetTaskPostLastUpdate(platform::Node& context) {
    return platform::AbandonOn(GetTaskPostLastUpdate(), context.DestroyToken());
  }
  // Continues at the end of that frame.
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

// The marks Enter, Exit and Finished, for animators that need no enumeration of their own.
class AnimatorOneBehaviourAwaitableStateMachineBehaviour final
    : public AwaitableStateMachineBehaviour<OneBehaviorForAnimatorAwaitableStates> {
 public:
  void BecomeMark(OneBehaviorForAnimatorAwaitableStates type);
  static void Describe(platform::Description<AnimatorOneBehaviourAwaitableStateMachineBehaviour>& type);

 private:
  std::optional<float> Threshold() const override;
};

// Allows `marks: [ChestBehaviour.Opened]` in files. Also for skippable states.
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

// Absent if the animator has no such behaviour.
template <class Behaviour>
platform::Ref<Behaviour> GetAwaitableState(platform::Animator& animator, typename Behaviour::TagType state) {
  for (const platform::Ref<Behaviour>& behaviour : animator.GetBehaviours<Behaviour>()) {
    if (behaviour->Type() == state) return behaviour;
  }
  return nullptr;
}

// These also log an error if there is none.
using AwaitableMark = platform::Ref<AnimatorOneBehaviourAwaitableStateMachineBehaviour>;
AwaitableMark GetAwaitableEnterState(platform::Animator& animator);
AwaitableMark GetAwaitableExitState(platform::Animator& animator);
AwaitableMark GetAwaitableFinishState(platform::Animator& animator);

}  // namespace client
