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
  void Inject(const GameDataController& gameData, MinimizeNavigationBarController& navigationBar,
              TutorialGlobalEvents& tutorialEvents);

  platform::Task<ItemPickerInputResult> ShowAndWaitForResponse(PickerData pickerData);

  static void Describe(platform::Description<PickerSceneController>& type);

 private:
  platform::Task<> ActivateInternal() override;

  platform::Ptr<const GameDataController> _gameData;
  platform::Ptr<MinimizeNavigationBarController> _navigationBar;
  platform::Ptr<TutorialGlobalEvents> _tutorialGlobalEvents;

  platform::Weak<BasePicker> _symbolPicker;
  platform::Weak<BasePicker> _relicPicker;
};

}  // namespace client
