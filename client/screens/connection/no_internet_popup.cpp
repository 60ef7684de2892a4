#include "client/screens/connection/no_internet_popup.h"

#include "client/utils/logs/crashlytics_bridge.h"
#include "platform/reactive/await.h"
#include "platform/scene/component_type.h"

namespace client {

namespace SceneConsts {
constexpr SceneName NoInternetPopup = "NoInternetPopup";
}

platform::Task<> ShowNoInternetPopup(ScenesController& scenes, NoInternetPopupType type) {
  const auto root = co_await ShowSceneAs<NoInternetPopupSceneController>(scenes, SceneConsts::NoInternetPopup);
  co_await root->ShowPanel(type);
  co_await scenes.UnloadScene(SceneConsts::NoInternetPopup);
}

void NoInternetPopupSceneController::Describe(platform::Description<NoInternetPopupSceneController>& type) {
  type.Base<SceneController>().Members<&NoInternetPopupSceneController::_controllers>();
}

platform::Task<> NoInternetPopupSceneController::ShowPanel(NoInternetPopupType type) {
  const auto* const panel = _controllers.Find(type);
  if (!panel) co_return CrashlyticsBridge::LogException("No controller found for " + platform::ToString(type));
  co_await (*panel)->Activate();
  co_await platform::AwaitFirstValue((*panel)->Deactivated.AsObservable());
}

void NoInternetPopupOpener::ShowNoInternetPopup() {
  if (!_showing.IsCompleted()) return;
  _showing = client::ShowNoInternetPopup(_needs.Scenes, NoInternetPopupType::NoInternet);
  _showing.Forget();
}

}  // namespace client
