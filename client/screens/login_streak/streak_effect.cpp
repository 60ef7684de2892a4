/*
 * Keeps one stored flag per login effect that tells whether its explanation is still to be shown.
 * ShowIfDue clears the flag and shows the matching explanation, and Initialize sets cleared flags
 * again when the login index is 0. The free functions pass their callers on to the single
 * instance.
 */
#include "client/screens/login_streak/streak_effect.h"

#include "client/contracts/screens/consecutive_login.h"
#include "client/utils/async/handles_and_taps.h"
#include "client/utils/data/player_pref_field.h"
#include "platform/scene/component_type.h"

namespace client {
namespace {

// The key contains the effect's text form, so changing that text would leave the stored flag
// behind under the old key.
std::string DueKey(ConsecutiveLoginEffectType effect) { return platform::ToString(effect) + "EffectKey"; }

}  // namespace

void ConsecutiveLoginEffectScreen::Describe(platform::Description<ConsecutiveLoginEffectScreen>& type) {
  using Self = ConsecutiveLoginEffectScreen;
  type.Base<SingletonBase>().Members<&Self::_screen, &Self::_explanations, &Self::_seconds>();
}

void ConsecutiveLoginEffectScreen::Initialize() {
  if (_needs->ConsecutiveLogin.LoginIndex().Value() != 0) return;
  for (const auto& effect : platform::NamedValues<ConsecutiveLoginEffectType>()) {
    // A missing flag counts as true, so only flags that have been cleared need writing.
    if (!PlayerPrefUtil::GetBoolean(DueKey(effect.Value), true))
      PlayerPrefUtil::SetBoolean(OfPlayer(DueKey(effect.Value)), true);
  }
}

bool ConsecutiveLoginEffectScreen::IsDue(ConsecutiveLoginEffectType effect) const {
  return _needs->ConsecutiveLogin.IsEffectActive(effect) && PlayerPrefUtil::GetBoolean(DueKey(effect), true);
}

platform::Task<> ConsecutiveLoginEffectScreen::ShowIfDue(ConsecutiveLoginEffectType effect) {
  if (!IsDue(effect)) co_return;
  // Cleared before the explanation appears, so a second call during the pause finds nothing due.
  PlayerPrefUtil::SetBoolean(OfPlayer(DueKey(effect)), false);

  for (const auto& [explained, explanation] : _explanations) explanation->SetActive(explained == effect);
  // This component may be destroyed during the pause. The local copy can still be checked then,
  // whereas the member can't.
  const platform::Weak<platform::Node> screen = _screen;
  screen->SetActive(true);
  co_await PauseUnlessTapped(_seconds);
  if (screen) screen->SetActive(false);
  RefuseLateTaps().Forget();
}

bool IsConsecutiveLoginEffectDue(ConsecutiveLoginEffectType effect) {
  return ConsecutiveLoginEffectScreen::instance()->IsDue(effect);
}

platform::Task<> ShowConsecutiveLoginEffectIfDue(ScenesController&, ConsecutiveLoginEffectType effect) {
  return ConsecutiveLoginEffectScreen::instance()->ShowIfDue(effect);
}

}  // namespace client
