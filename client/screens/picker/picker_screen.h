// The pickers' scene. It is loaded for the first pick of a run, and only hidden between picks.
#pragma once

#include "client/screens/picker/picker_data.h"
#include "client/ui/scenes/scene_controller.h"

namespace client {

class BasePicker;
class GameDataController;
class MinimizeNavigationBarController;
class ScenesController;
class TutorialGlobalEvents;

// After a reroll the picker stays visible for the next offer.
platform::Task<ItemPickerInputResult> ShowPicker(ScenesController& scenes, PickerData pickerData);
// To be called if no offer follows a reroll.
void HidePicker(ScenesController& scenes);

class PickerSceneController final : public SceneController {
 public:
  struct Needs {
    const GameDataController& GameData;
    MinimizeNavigationBarController& NavigationBarSize;
    TutorialGlobalEvents& TutorialEvents;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  platform::Task<ItemPickerInputResult> ShowAndWaitForResponse(PickerData pickerData);

  static void Describe(platform::Description<PickerSceneController>& type);

 private:
  platform::Task<> ActivateInternal() override;

  platform::Late<Needs> _needs;

  platform::Weak<BasePicker> _symbolPicker;
  platform::Weak<BasePicker> _relicPicker;
};

}  // namespace client
