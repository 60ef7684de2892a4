/*
 * Passes states to the animator as numbers, and remembers in the player's preferences which states
 * were shown before. PlayerPrefsStateAnimator reads DidShow, syncs the animator and calls
 * SetDidShow last; with the flag stored earlier, even the first showing would count as a repeat.
 */
#include "client/ui/states/state_animator.h"

#include "client/utils/data/player_pref_field.h"
#include "platform/scene/component_type.h"

namespace client {

using platform::Description;

void StateAnimatorBase::Show(std::int32_t state) {
  SetInteger(_animatorStateNameOverride.empty() ? "StateAnimator" : _animatorStateNameOverride, state);
}

void StateAnimatorBase::Describe(Description<StateAnimatorBase>& type) {
  type.Base<EnableAwareAnimator>().Members<&StateAnimatorBase::_animatorStateNameOverride>();
}

// LockedFeature, the key "shop" and PlayUnlock give
// "PlayerPrefsStateAnimator::LockedFeature::shop::PlayUnlock". If a part is renamed, flags stored
// under the old key are no longer found.
std::string PlayerPrefsStateAnimatorBase::KeyOf(const std::string& enumeration, const std::string& state) const {
  return "PlayerPrefsStateAnimator::" + enumeration + "::" + _key + "::" + state;
}

// Reads the preferences each time, because another element with the same key may have changed them.
bool PlayerPrefsStateAnimatorBase::DidShow(const std::string& enumeration, const std::string& state) const {
  return BooleanPlayerPrefField(OfPlayer(KeyOf(enumeration, state))).Value();
}

void PlayerPrefsStateAnimatorBase::SetDidShow(const std::string& enumeration, const std::string& state) const {
  BooleanPlayerPrefField didShow(OfPlayer(KeyOf(enumeration, state)));
  if (!didShow) didShow.Set(true);
}

void PlayerPrefsStateAnimatorBase::Describe(Description<PlayerPrefsStateAnimatorBase>& type) {
  type.Base<StateAnimatorBase>().Members<&PlayerPrefsStateAnimatorBase::_key>();
}

}  // namespace client
