#include "client/ui/scenes/scene_controller.h"

#include "client/ui/fader/game_event_system.h"
#include "client/ui/fader/ui_fader.h"
#include "platform/async/application.h"
#include "platform/scene/component_type.h"
#include "platform/scene/scenes.h"

namespace client {

using namespace platform;

void SceneController::Describe(Description<SceneController>& type) {
  type.Members<&SceneController::_mainCanvas, &SceneController::_mainObject,
               &SceneController::_addBlurBGWhenSceneActivated, &SceneController::_blockInputOnStart>()
      .Tagged(Optional{"_mainCanvas"})
      .Tagged(Optional{"_mainObject"});
}

Ptr<SceneController> SceneController::TryGetForObject(const Component& component) {
  const Node* top = &component.GetNode();
  while (top->Parent() && top->Parent()->Parent()) top = top->Parent().Get();
  return top->Get<SceneController>();
}

void SceneController::TryRefreshOwnerSceneControllerForObject(const Component& component) {
  if (const Ptr<SceneController> owner = TryGetForObject(component)) owner->CollectChildren();
}

std::string SceneController::ToString() const {
  const Ptr<Scene> scene = Scene::Of(GetNode());
  return "SceneController " + GetNode().Name() + " " + (scene ? scene->Name() : "");
}

void SceneController::Awake() {
  if (const Ptr<Scene> scene = Scene::Of(GetNode())) {
    for (const Ptr<Node> top : scene->TopNodes()) {
      if (!_camera) _camera = top->GetInChildren<Camera>();
    }
  }
  CollectChildren();
}

void SceneController::CollectChildren() {
  const auto children = GetNode().GetAllInChildren<IFaderAwareChild>(Inactive::Include);
  _children.assign(children.begin(), children.end());
}

void SceneController::Show() {
  if (_blockInputOnStart > 0) BlockInput().Forget();
  SetShown(true);
  ActiveIfDeactivate().Forget();
}

void SceneController::Hide() {
  SetShown(false);
  Deactivate().Forget();
}

void SceneController::SetShown(bool isShown) {
  CanvasGroup& group = GetNode().GetOrAdd<CanvasGroup>();
  group.SetAlpha(isShown ? 1 : 0);
  if (_camera) {
    group.SetInteractable(isShown);
    group.SetTakesTaps(isShown);
    _camera->SetEnabled(isShown);
  }
  if (_mainCanvas) _mainCanvas->SetEnabled(isShown);
  if (_mainObject) _mainObject->SetActive(isShown);
  if (std::exchange(_isShown, isShown) == isShown) return;
  for (const Weak<IFaderAwareChild>& child : std::vector(_children)) {
    if (child) isShown ? child->OnParentShown() : child->OnParentHidden();
  }
}

Task<> SceneController::BlockInput() {
  const Hold lock = GameEventSystemSingleton::instance()->LockGameEventSystem(ToString());
  const std::chrono::duration<float> seconds(_blockInputOnStart);
  co_await Application::Loop().Delay(std::chrono::round<MainLoop::Duration>(seconds), Clock::Scaled);
}

Task<> SceneController::ActivateInternal() {
  if (!_addBlurBGWhenSceneActivated) co_return;
  _blurDisposable = _needs->Blur.AcquireBlur();
  AddToDeactivateDisposables(Hold([this] { DisableBlue(); }));
}

}  // namespace client
