// Offers the slider for the animation speed, while the game nearly stands still. It can't be closed in the first
// second, because the player is tapping quickly when it opens.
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
  struct Needs {
    GameSettingsController& Settings;
  };
  void Inject(const Needs& needs) { _needs = needs; }
  platform::Task<> Converse();

  static void Describe(platform::Description<AnimationSpeedPopupController>& type);

 private:
  platform::Weak<platform::Slider> _animationSpeed;
  float _delayInSecondsBeforeCanClose = 1;

  platform::Late<Needs> _needs;
};

}  // namespace client
