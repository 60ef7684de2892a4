/*
 * Ties the callbacks of an animator's state to code that waits for them, through one pending
 * answer. Either side may come first: whichever finds _pending empty creates the answer, and the
 * other joins it. Entering, reaching the threshold or leaving then starts CallCompleted, which
 * gives the answer after the late update, whereas Dispose and DisposeManually give it at once.
 * WaitForCompletion races that answer against a delay. The Get functions at the end find the
 * behaviour to wait for on an animator.
 */
#include "client/utils/animation/awaitable_state.h"

#include <fmt/core.h>

#include "platform/async/application.h"
#include "platform/core/description.h"
#include "platform/core/log.h"
#include "platform/scene/problems.h"

namespace client {

using platform::Animator;
using platform::AnimatorStateInfo;
using platform::Application;
using platform::Task;
using OneBehaviour = AnimatorOneBehaviourAwaitableStateMachineBehaviour;

namespace {

// A missing mark is logged and still returned as null, so callers must test the result before they
// dereference it.
AwaitableMark FindMark(Animator& animator, OneBehaviorForAnimatorAwaitableStates type) {
  const AwaitableMark mark = GetAwaitableState<OneBehaviour>(animator, type);
  if (!mark) platform::Log::Info("No awaitableState of type " + platform::ToString(type) + " found");
  return mark;
}

}  // namespace

// An answer that exists already is kept, so a wait that began before the state was entered ends
// with this run of it.
void AwaitableStateBase::OnStateEnter(Animator& animator, const AnimatorStateInfo&) {
  if (!_pending) _pending = std::make_unique<platform::Answer<bool>>();
  if (_completeOnEnter) CallCompleted(animator).Forget();
}

// Settling empties _pending, so later frames beyond the threshold don't complete the behaviour
// again.
void AwaitableStateBase::OnStateUpdate(Animator& animator, const AnimatorStateInfo& state) {
  if (_pending && Threshold() && *Threshold() <= state.NormalizedTime) CallCompleted(animator).Forget();
}

// Leaving also completes a behaviour whose threshold wasn't reached, for example if a transition
// cuts the clip short at 0.6.
void AwaitableStateBase::OnStateExit(Animator& animator, const AnimatorStateInfo&) {
  if (!_completeOnEnter) CallCompleted(animator).Forget();
}

std::optional<float> AwaitableStateBase::Threshold() const {
  return _callCompleteOnAnimationDurationEnd ? std::optional(_normalizedTimeExit) : std::nullopt;
}

Task<> AwaitableStateBase::CallCompleted(Animator& animator) {
  if (!_hasListeners) {
    platform::Log::Warning(fmt::format("No listener for animation behaviour: {0} {1}", Place, TypeName()),
                           animator.GetNode());
  }
  // The answer is still pending during this yield, so code that begins to wait later in the frame
  // joins it instead of waiting for the next run.
  co_await Application::Loop().Yield(platform::FramePhase::PostLateUpdate);
  Settle(true);
}

// Flag and answer are cleared before the answer is given. A wait that begins in response then gets
// a new answer, and its flag isn't wiped. Without a pending answer only the flag is reset.
void AwaitableStateBase::Settle(bool isCompleted) {
  _hasListeners = false;
  if (const auto pending = std::move(_pending)) pending->Give(isCompleted);
}

Task<bool> AwaitableStateBase::WaitForCompletion() {
  _hasListeners = true;
  if (!_pending) _pending = std::make_unique<platform::Answer<bool>>();
  // The task is taken before the first suspension, because Settle removes _pending.
  const Task<bool> completion = _pending->Wait();
  const platform::CancellationSource over;
  const auto limit = std::chrono::milliseconds(std::llround(_timeoutSeconds * 1000));
  co_await platform::WhenAny({completion, Application::Loop().Delay(limit, platform::Clock::Scaled,
                                                                    platform::FramePhase::Update, over.Token())});
  // Ends the delay that lost the race, which would otherwise run on for the rest of its time.
  over.Cancel();
  // Dispose gives false, so it ends the race early but then takes the same path as a time-out.
  if (completion.IsCompleted() && completion.Result()) co_return true;
  platform::Log::Error(fmt::format("Timeout waiting for animation behaviour: {0} {1}", Place, TypeName()), this);
  co_return false;
}

Task<> AwaitableStateBase::EndOfFrame() { return Application::Loop().Yield(platform::FramePhase::EndOfFrame); }

void AwaitableStateBase::Check(const platform::StateOutlook& state, platform::Problems& problems) const {
  if (_completeOnEnter) return;
  if (!Threshold() && !state.CanBeLeft) return problems.Add(fmt::format("{} is on a state that never ends", Tag()));
  // The part of the clip that plays before completion. A state that ends by itself is left at 1 at
  // the latest, so an exit time of 1.5 counts as 1. Otherwise only the threshold is known, and 0
  // stands for no estimate. With a time-out of 3 s, a clip of 4 s is reported for a threshold of 1
  // (4 s), but not for 0.5 (2 s).
  const float plays = state.EndsByItself ? std::min(Threshold().value_or(1), 1.0f) : Threshold().value_or(0);
  if (plays * state.Length >= _timeoutSeconds) {
    problems.Add(fmt::format("{} would time out after {} s, before its clip is over", Tag(), _timeoutSeconds));
  }
}

void AwaitableStateBase::Describe(platform::Description<AwaitableStateBase>& type) {
  type.Members<&AwaitableStateBase::_completeOnEnter, &AwaitableStateBase::_timeoutSeconds,
               &AwaitableStateBase::_callCompleteOnAnimationDurationEnd, &AwaitableStateBase::_normalizedTimeExit>();
}

// Hides the template's BecomeMark and leaves the completion at the clip's end switched off, so
// that Exit waits until the state is really left.
void OneBehaviour::BecomeMark(OneBehaviorForAnimatorAwaitableStates type) {
  _type = type;
  _completeOnEnter = type == OneBehaviorForAnimatorAwaitableStates::Enter;
}

// Finished has a threshold even if none is set: absent or 1 becomes 0.99, while 0.5 stays 0.5.
std::optional<float> OneBehaviour::Threshold() const {
  const std::optional<float> authored = AwaitableStateBase::Threshold();
  return _type == OneBehaviorForAnimatorAwaitableStates::Finished ? std::min(0.99f, authored.value_or(1)) : authored;
}

void OneBehaviour::Describe(platform::Description<OneBehaviour>& type) { type.Base<AwaitableStateMachineBehaviour>(); }

AwaitableMark GetAwaitableEnterState(Animator& animator) {
  return FindMark(animator, OneBehaviorForAnimatorAwaitableStates::Enter);
}

AwaitableMark GetAwaitableExitState(Animator& animator) {
  return FindMark(animator, OneBehaviorForAnimatorAwaitableStates::Exit);
}

AwaitableMark GetAwaitableFinishState(Animator& animator) {
  return FindMark(animator, OneBehaviorForAnimatorAwaitableStates::Finished);
}

}  // namespace client
