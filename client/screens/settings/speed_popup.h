// Offers the slider of the animation speed over a game that all but stands still. It cannot be closed during its first
// second, since the player who gets it is tapping away.
#pragma once

#include "client/ui/windows/choice_popup.h"

namespace platform {
class Slider;
}

namespace client {

class GameSettingsController;

platform::Task<> ShowRageClickAnimationSpeedPopup(ScenesController& scenes);

class AnimationSpeedPopupController final : public ChoicePopup {
 public:
  void Inject(GameSettingsController& settings) { _settings = settings; }
  platform::Task<> Converse();

  static void Describe(platform::Description<AnimationSpeedPopupController>& type);

 private:
  platform::Weak<platform::Slider> _animationSpeed;
  float _delayInSecondsBeforeCanClose = 1;

  platform::Ptr<GameSettingsController> _settings;
};

}  // namespace client
