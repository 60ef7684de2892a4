/*
 * Lets code wait for a state through one answer, created by GetTask or OnStateEnter, whichever
 * runs first. The end of the state gives true after the late update, while a cancelled token or
 * Dispose gives false at once, which GetTask turns into an exception. Both go through Settle, so
 * the first outcome counts.
 */
#include "client/utils/animation/skippable_state.h"

#include "platform/async/application.h"
#include "platform/core/description.h"
#include "platform/scene/problems.h"

namespace client {

platform::Task<> SkippableStateBase::GetTask() {
  if (!_pending) _pending = std::make_unique<platform::Answer<bool>>();
  // Taken before Dispose, which would remove the answer.
  const platform::Task<bool> outcome = _pending->Wait();
  // The skip may have come before the wait began.
  if (_cancellationToken.IsCancelled()) Dispose();
  if (!co_await outcome) throw platform::CancelledException("The animation was skipped");
}

void SkippableStateBase::SetCancellationToken(platform::CancellationToken cancellationToken) {
  _cancellationToken = cancellationToken;
  // Drops the registration with the former token, so that it can't cancel a wait that belongs to
  // the new one.
  _skipping = {};
  if (cancellationToken.IsCancelled()) return Dispose();
  _skipping = cancellationToken.OnCancelled([this] { Dispose(); });
}

// The token is cleared only together with an answer. If it is cancelled while none is pending, it
// stays, and GetTask can still see that skip.
void SkippableStateBase::Settle(bool isCompleted) {
  const auto pending = std::move(_pending);
  if (!pending) return;
  _cancellationToken = {};
  _skipping = {};
  pending->Give(isCompleted);
}

platform::Task<> SkippableStateBase::CallCompleted() {
  co_await platform::Application::Loop().Yield(platform::FramePhase::PostLateUpdate);
  // A token that was cancelled before there was an answer leaves the answer pending here, so that
  // GetTask cancels it instead of finding it completed.
  if (!_cancellationToken.IsCancelled()) Settle(true);
}

void SkippableStateBase::OnStateEnter(platform::Animator&, const platform::AnimatorStateInfo&) {
  if (!_pending) _pending = std::make_unique<platform::Answer<bool>>();
}

void SkippableStateBase::OnStateUpdate(platform::Animator&, const platform::AnimatorStateInfo& state) {
  if (_pending && _callCompleteOnAnimationDurationEnd && state.NormalizedTime >= _normalizedTimeExit) {
    CallCompleted().Forget();
  }
}

void SkippableStateBase::OnStateExit(platform::Animator&, const platform::AnimatorStateInfo&) {
  CallCompleted().Forget();
}

// Leaving the state completes the wait too, so only a state with neither way to end is reported.
void SkippableStateBase::Check(const platform::StateOutlook& state, platform::Problems& problems) const {
  if (!_callCompleteOnAnimationDurationEnd && !state.EndsByItself)
    problems.Add(Tag() + " is on a state that never ends");
}

void SkippableStateBase::Describe(platform::Description<SkippableStateBase>& type) {
  type.Members<&SkippableStateBase::_callCompleteOnAnimationDurationEnd, &SkippableStateBase::_normalizedTimeExit>();
}

}  // namespace client
