/*
 * Slows the game almost to a stop while the player sets the animation speed, then lets it go on.
 * Converse keeps the time scale, the unlocked input and the slider's subscription in local
 * objects, so they are released in reverse order however it ends.
 */
#include "client/screens/settings/speed_popup.h"

#include "client/state/settings/game_settings.h"
#include "client/ui/fader/game_event_system.h"
#include "client/utils/async/pause.h"
#include "platform/async/application.h"
#include "platform/scene/component_type.h"
#include "platform/ui/input/slider.h"

namespace client {

platform::Task<> ShowRageClickAnimationSpeedPopup(ScenesController& scenes) {
  return ShowChoicePopup<AnimationSpeedPopupController>(scenes, "RageClickAnimationSpeedPopUp");
}

void AnimationSpeedPopupController::Describe(platform::Description<AnimationSpeedPopupController>& type) {
  type.Base<ChoicePopup>()
      .Members<&AnimationSpeedPopupController::_animationSpeed,
               &AnimationSpeedPopupController::_delayInSecondsBeforeCanClose>();
}

platform::Task<> AnimationSpeedPopupController::Converse() {
  platform::MainLoop& loop = platform::Application::Loop();
  loop.SetTimeScale(0.0001f);
  const platform::Hold standstill([&loop] { loop.SetTimeScale(1); });
  // Unlocks input, because the spin that this popup interrupts has locked it.
  const platform::Hold usable = GameEventSystemSingleton::instance()->ForceUnlockGameEventSystem();

  // Set before subscribing and without notifying, so that opening the popup doesn't store the
  // speed again.
  _animationSpeed->SetValueWithoutNotify(_needs->Settings.ActiveGameSettings().Value().AnimationSpeed);
  const platform::Subscription speeds =
      _animationSpeed->ValueChanged.Add([this](float speed) { _needs->Settings.OnAnimationSpeedChanged(speed); });

  // Must count real time. At a scale of 0.0001, one second of game time would take 10,000 real
  // seconds.
  co_await UnlessClosed(DelaySeconds(_delayInSecondsBeforeCanClose, /*ignoreTimeScale=*/true));
  co_await NextChoice();
}

}  // namespace client
