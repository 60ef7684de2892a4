/*
 * Keeps animator parameters through inactive times and resets, and starts clips at a chosen point.
 * EnableAwareAnimator stores what it is given, and SyncAnimatorState passes it on to the animator.
 * StartAnimationFromBehaviour restarts a clip when its state is entered, and in one mode also at
 * each loop. A flag makes it ignore the callbacks that its own restart causes.
 */
#include "client/utils/animation/animator_helpers.h"

#include "platform/core/random.h"
#include "platform/scene/component_type.h"

namespace client {

// Stores the value even if the animator gets it now, because ResetAndKeepParameters has to set it
// again later.
void EnableAwareAnimator::SetInteger(const std::string& parameter, std::int32_t value) {
  if (IsActiveAndEnabled()) _animator->SetInteger(parameter, value);
  _params.Set(parameter, value);
}

// A trigger is stored only if it can't be sent now. One that was sent already isn't repeated after
// a reset.
void EnableAwareAnimator::SetTrigger(const std::string& parameter) {
  IsActiveAndEnabled() ? _animator->SetTrigger(parameter) : void(_triggerParams.Add(parameter));
}

// The integers go first, so that they are in place when a trigger fires. The triggers are taken
// out of the list, so each stored one is sent once, while the integers stay for the next time.
void EnableAwareAnimator::SyncAnimatorState() {
  for (const auto& [parameter, value] : _params) _animator->SetInteger(parameter, value);
  for (const std::string& trigger : std::exchange(_triggerParams, {})) _animator->SetTrigger(trigger);
}

void EnableAwareAnimator::ResetAndKeepParameters() {
  _animator->Reset();
  SyncAnimatorState();
}

void EnableAwareAnimator::Describe(platform::Description<EnableAwareAnimator>& type) {
  type.Members<&EnableAwareAnimator::_animator>();
}

void SkeletonResetOnEnable::Describe(platform::Description<SkeletonResetOnEnable>& type) {
  type.Members<&SkeletonResetOnEnable::_skeletonGraphic>();
}

// A fraction of the clip's length, so 0.5 is its middle. A random time takes precedence over
// _startFrom.
float StartAnimationFromBehaviour::GetStartingNormalizedTime() const {
  return _isRandomTime ? platform::Random::Value() : _startFrom;
}

// Play and Advance may enter or update the state again before they return. Without the flag, those
// callbacks would restart the clip again and again. Advancing by 0 applies the new time at once,
// without playing any of the clip.
void StartAnimationFromBehaviour::RestartClip(platform::Animator& animator, const platform::AnimatorStateInfo& state) {
  _isCalledDueToThisScriptStateChange = true;
  const platform::Hold restarting([this] { _isCalledDueToThisScriptStateChange = false; });
  animator.Play(state.Name, GetStartingNormalizedTime(), state.Layer);
  animator.Advance(0);
}

void StartAnimationFromBehaviour::OnStateEnter(platform::Animator& animator, const platform::AnimatorStateInfo& state) {
  if (_isCalledDueToThisScriptStateChange) return;
  // In this mode the first entry finds false, leaves true and goes on to the restart. Later
  // entries return here, and the clip plays from where the animator starts it.
  if (_startAnimationMode == StartAnimationMode::OnEnterOnce && std::exchange(_hasPlayedOnce, true)) return;
  RestartClip(animator, state);
  _prevNormalizedTime = std::fmod(state.NormalizedTime, 1.0f);
}

void StartAnimationFromBehaviour::OnStateUpdate(platform::Animator& animator,
                                                const platform::AnimatorStateInfo& state) {
  if (_isCalledDueToThisScriptStateChange || _startAnimationMode != StartAnimationMode::OnEnterEveryTimeIncludingLoop)
    return;
  // The whole part counts finished loops, so 2.25 becomes 0.25. A value that is smaller than the
  // previous one means that a new loop has begun.
  const float time = std::fmod(state.NormalizedTime, 1.0f);
  // Compares with the time after the restart. Otherwise a clip that starts early would look as if it had begun another
  // loop.
  if (time < _prevNormalizedTime) RestartClip(animator, state);
  // Asks the animator again, because state may still have the time from before the restart. With a
  // start at 0.3, a step from 0.95 to 1.02 gives 0.02 and restarts the clip. Then 0.3 is stored,
  // and 0.35 in the next update isn't taken for a new loop.
  _prevNormalizedTime = std::fmod(animator.CurrentState(state.Layer).NormalizedTime, 1.0f);
}

void StartAnimationFromBehaviour::Describe(platform::Description<StartAnimationFromBehaviour>& type) {
  type.Members<&StartAnimationFromBehaviour::_startAnimationMode, &StartAnimationFromBehaviour::_isRandomTime,
               &StartAnimationFromBehaviour::_startFrom>();
}

}  // namespace client
