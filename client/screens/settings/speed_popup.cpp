#include "client/screens/settings/speed_popup.h"

#include "client/state/settings/game_settings.h"
#include "client/ui/fader/game_event_system.h"
#include "platform/async/application.h"
#include "platform/scene/component_type.h"
#include "platform/ui/input/slider.h"

namespace client {

platform::Task<> ShowRageClickAnimationSpeedPopup(ScenesController& scenes) {
  return ShowAndWaitForCloseScene<AnimationSpeedPopupController>(scenes, "RageClickAnimationSpeedPopUp", {}, {});
}

void AnimationSpeedPopupController::Describe(platform::Description<AnimationSpeedPopupController>& type) {
  type.Base<ControllerOfView>()
      .Members<&AnimationSpeedPopupController::_animationSpeed,
               &AnimationSpeedPopupController::_delayInSecondsBeforeCanClose>();
}

platform::Task<> AnimationSpeedPopupController::ActivateInternal() {
  platform::MainLoop& loop = platform::Application::Loop();
  _openedAt = loop.Seconds(platform::Clock::Real);
  loop.SetTimeScale(0.0001f);
  UntilDeactivated().Add(platform::Hold([&loop] { loop.SetTimeScale(1); }));
  // The spin that it interrupts has locked the screen.
  GameEventSystemSingleton::instance()->ForceUnlockGameEventSystem().AddTo(UntilDeactivated());

  _animationSpeed->SetValueWithoutNotify(_settings->ActiveGameSettings().Value().AnimationSpeed);
  _animationSpeed->ValueChanged.Add([this](float speed) { _settings->OnAnimationSpeedChanged(speed); })
      .AddTo(UntilDeactivated());
  return DisplayStaticInfoController::ActivateInternal();
}

void AnimationSpeedPopupController::OnCloseClicked() {
  const float secondsOpen = platform::Application::Loop().Seconds(platform::Clock::Real) - _openedAt;
  if (secondsOpen >= _delayInSecondsBeforeCanClose) DisplayStaticInfoController::OnCloseClicked();
}

}  // namespace client
