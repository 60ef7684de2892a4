// Offers the slider of the animation speed over a game that all but stands still. It cannot be closed during its first
// second, since the player who gets it is tapping away.
#pragma once

#include "client/ui/scenes/popups.h"
#include "client/ui/windows/static_info.h"

namespace platform {
class Slider;
}

namespace client {

class GameSettingsController;

platform::Task<> ShowRageClickAnimationSpeedPopup(ScenesController& scenes);

class AnimationSpeedPopupController final : public DisplayStaticInfoController {
 public:
  void Inject(GameSettingsController& settings) { _settings = settings; }

  static void Describe(platform::Description<AnimationSpeedPopupController>& type);

 private:
  platform::Task<> ActivateInternal() override;
  void OnCloseClicked() override;

  platform::Weak<platform::Slider> _animationSpeed;
  float _delayInSecondsBeforeCanClose = 1;

  platform::Ptr<GameSettingsController> _settings;
  float _openedAt = 0;
};

class RageClickAnimationSpeedPopUpSceneController final : public PopupRoot<AnimationSpeedPopupController> {};

}  // namespace client
