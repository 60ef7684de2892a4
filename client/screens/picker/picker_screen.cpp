/*
 * Shows the pickers' scene and hands the player's answer back. ShowPicker loads or reuses the
 * scene, waits for the answer and hides the scene unless the answer is a reroll. The scene's
 * controller chooses between its two pickers by the kind of offer.
 */
#include "client/screens/picker/picker_screen.h"

#include "client/integration/mirrors/game_data.h"
#include "client/screens/picker/base_picker.h"
#include "client/state/bars/nav_bar_context.h"
#include "client/state/tutorial/tutorial_global_events.h"
#include "client/ui/scenes/show_scene_as.h"
#include "engine/model/run/input_states.h"
#include "platform/scene/component_type.h"

namespace client {

namespace SceneConsts {
constexpr SceneName Picker = "Picker";
}

using namespace platform;

Task<ItemPickerInputResult> ShowPicker(ScenesController& scenes, PickerData pickerData) {
  // The scene may be loaded already, and after a reroll it is even still visible.
  const auto root = co_await ShowSceneAs<PickerSceneController>(scenes, SceneConsts::Picker, {}, /*mayBeLoaded=*/true);
  const ItemPickerInputResult result = co_await root->ShowAndWaitForResponse(std::move(pickerData));
  if (!result.IsReroll()) HidePicker(scenes);
  co_return result;
}

// Does nothing if the scene isn't loaded or is inactive, so it can follow the hiding that
// ShowPicker has done.
void HidePicker(ScenesController& scenes) {
  const Weak<SceneController> root = scenes.GetLoadedSceneController(SceneConsts::Picker);
  if (root && root->IsActive()) root->Hide();
}

void PickerSceneController::Describe(Description<PickerSceneController>& type) {
  type.Base<SceneController>().Members<&PickerSceneController::_symbolPicker, &PickerSceneController::_relicPicker>();
}

Task<> PickerSceneController::ActivateInternal() {
  // In the tutorial's runs there is no skip button that needs the room, and the small button could be tapped.
  if (!_needs->GameData.IsInTutorial().Value()) _needs->NavigationBarSize.MinimizeNavbar().AddTo(UntilDeactivated());
  return SceneController::ActivateInternal();
}

Task<ItemPickerInputResult> PickerSceneController::ShowAndWaitForResponse(PickerData pickerData) {
  const bool isOfSymbols = pickerData.PickerStateType == PickerStateType::Symbols;
  (isOfSymbols ? _relicPicker : _symbolPicker)->GetNode().SetActive(false);
  const Task<ItemPickerInputResult> answer =
      (isOfSymbols ? _symbolPicker : _relicPicker)->Display(std::move(pickerData));
  // The tutorial is told before the answer is awaited, as that arrives only once the player has
  // decided.
  _needs->TutorialEvents.OnPickerShowed();
  return answer;
}

}  // namespace client
