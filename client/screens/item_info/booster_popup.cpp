/*
 * Loads the booster's scene, lets its controller run until the player closes the popup, and then
 * unloads the scene. The controller sets the strength once, but follows the remaining time through
 * a subscription that lasts until the component is destroyed. Show ends after the popup has rolled
 * up, so the scene has to stay loaded until then.
 */
#include "client/screens/item_info/booster_popup.h"

#include "client/integration/mirrors/expiries.h"
#include "client/ui/fader/ui_fader.h"
#include "client/ui/scenes/show_scene_as.h"
#include "client/ui/text/text.h"
#include "client/ui/windows/rolling_popup.h"
#include "client/utils/time/time_texts.h"
#include "platform/scene/component_type.h"

namespace client {

namespace SceneConsts {
constexpr SceneName BoosterPopup = "BoosterPopup";
}

platform::Task<> ShowBoosterPopup(ScenesController& scenes) {
  const auto root = co_await ShowSceneAs<SceneController>(scenes, SceneConsts::BoosterPopup);
  co_await root->GetNode().GetInChildren<BoosterPopupController>()->Show();
  co_await scenes.UnloadScene(SceneConsts::BoosterPopup);
}

platform::Task<> BoosterPopupController::Show() {
  // Without a value the whole text node is hidden, so no outdated time stays on screen.
  const auto showTime = [this](const std::optional<platform::TimeSpan>& left) {
    _boostTimeTextTemplate->GetNode().SetActive(left.has_value());
    if (left) _boostTimeTextTemplate->SetParams(GetTimeSpanString(*left));
  };
  _boostStrengthTemplate->SetParams(_needs->Booster.BoosterStrength());
  _needs->Booster.BoosterTimeLeft().Subscribe(showTime).AddTo(UntilDestroyed());
  UiFader& fader = *GetNode().Get<UiFader>();
  // The fade isn't awaited, so the wait for the close button begins at once.
  fader.Display().Forget();
  co_await _closeClicked.Wait();
  co_await RollUp(fader);
}

void BoosterPopupController::Describe(platform::Description<BoosterPopupController>& type) {
  type.Members<&BoosterPopupController::_boostStrengthTemplate, &BoosterPopupController::_boostTimeTextTemplate>()
      .Tagged(platform::Operation::Of<&BoosterPopupController::Close>());
}

}  // namespace client
