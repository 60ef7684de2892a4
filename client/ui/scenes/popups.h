// The older way to open a scene, wait for it and close it. New popups use ChoicePopup. The component on such a scene's
// root names the node of its main controller:
//
//   class FareSceneController final : public PopupControllerShowAndWaitCloseSceneController<FareController, bool> {};
//   const bool pays = co_await ShowAndWaitForResponseAndCloseScene<FareController>(scenes, SceneConsts::Shop, fare);
//
// If a step fails, the operation ends, and the scene stays as it is.
#pragma once

#include <functional>

#include "client/ui/scenes/show_scene_as.h"

namespace client {

class PopupSceneController : public SceneController {
 public:
  static void Describe(platform::Description<PopupSceneController>& type);

 protected:
  // Ends during the next deactivation, whatever its cause is.
  static platform::Task<> NextDeactivation(IView& controller);

  platform::Weak<platform::Node> _monoController;
};

// For main controllers that close the popup by returning an answer.
template <class TController, class TResponse = void>
class PopupControllerShowAndWaitCloseSceneController : public PopupSceneController {
 public:
  virtual platform::Task<TResponse> ShowAndWaitForResponse(typename TController::Model model) {
    return Controller().ShowAndWaitForResult(std::move(model));
  }

 protected:
  TController& Controller() const { return *_monoController->template Get<TController>(); }
};

// For main controllers that close the popup by deactivating themselves.
template <class TController>
class PopupControllerShowAndWaitCloseSceneController<TController, void> : public PopupSceneController {
 public:
  TController& Controller() const { return *_monoController->template Get<TController>(); }
  virtual bool UnloadSceneOnDeactivate() const { return true; }
  // Must give the controller its data if the caller has none.
  virtual platform::Task<> OverrideSetData() { return platform::Task<>::CompletedTask(); }

  virtual platform::Task<> ShowAndWaitForDeactivate() {
    co_await OverrideSetData();
    co_await Controller().Activate();
    co_await NextDeactivation(Controller());
  }

  template <class TModel>
  platform::Task<> ShowAndWaitForDeactivate(TModel model) {
    const platform::Task<> closed = NextDeactivation(Controller());
    co_await Controller().SetData(std::move(model), /*andActivate=*/true);
    co_await closed;
  }
};

template <class TController>
using PopupRoot = PopupControllerShowAndWaitCloseSceneController<TController>;
template <class TController>
using ResponseOf = typename TController::ResponseType;
template <class TController>
using RespondingPopupRoot = PopupControllerShowAndWaitCloseSceneController<TController, ResponseOf<TController>>;
using AsyncAction = std::function<platform::Task<>()>;

template <class TController>
platform::Task<> ShowAndWaitForCloseScene(ScenesController& scenes, SceneName scene,
                                          typename TController::Model model) {
  const auto root = co_await ShowSceneAs<PopupRoot<TController>>(scenes, scene);
  co_await root->ShowAndWaitForDeactivate(std::move(model));
  co_await scenes.UnloadScene(scene);
}

// Both return the scene's root if the scene should stay loaded, and otherwise nothing.
template <class TController>
platform::Task<platform::Weak<PopupRoot<TController>>> ShowAndWaitForCloseScene(ScenesController& scenes,
                                                                                SceneName scene,
                                                                                platform::ExtraBindings bindings,
                                                                                AsyncAction doBeforeUnload) {
  const auto root = co_await ShowSceneAs<PopupRoot<TController>>(scenes, scene, std::move(bindings));
  co_await root->ShowAndWaitForDeactivate();
  if (doBeforeUnload) co_await doBeforeUnload();
  if (root->UnloadSceneOnDeactivate()) co_await scenes.UnloadScene(scene);
  co_return root;
}

template <class TController>
platform::Task<platform::Weak<PopupRoot<TController>>> ShowAndWaitForCloseSceneWithModel(
    ScenesController& scenes, SceneName scene, typename TController::Model model) {
  const auto root = co_await ShowSceneAs<PopupRoot<TController>>(scenes, scene);
  root->Controller().SetData(std::move(model), /*andActivate=*/false).Forget();
  co_await root->ShowAndWaitForDeactivate();
  if (root->UnloadSceneOnDeactivate()) co_await scenes.UnloadScene(scene);
  co_return root;
}

template <class TController>
platform::Task<ResponseOf<TController>> ShowAndWaitForResponseAndCloseScene(
    ScenesController& scenes, SceneName scene, typename TController::Model model,
    std::function<bool(const ResponseOf<TController>&)> toUnloadSceneFunc = {}, AsyncAction doBeforeUnload = {}) {
  const auto root = co_await ShowSceneAs<RespondingPopupRoot<TController>>(scenes, scene);
  auto response = co_await root->ShowAndWaitForResponse(std::move(model));
  if (doBeforeUnload) co_await doBeforeUnload();
  if (!toUnloadSceneFunc || toUnloadSceneFunc(response)) co_await scenes.UnloadScene(scene);
  co_return response;
}

// Keeps the scene loaded for the next time.
template <class TController>
platform::Task<ResponseOf<TController>> ShowAndWaitForResponseAndDeactivateScene(
    ScenesController& scenes, SceneName scene, typename TController::Model model,
    std::function<bool(const ResponseOf<TController>&)> toDeactivateFunc = {}) {
  const auto root = co_await ShowSceneAs<RespondingPopupRoot<TController>>(scenes, scene, {}, /*mayBeLoaded=*/true);
  auto response = co_await root->ShowAndWaitForResponse(std::move(model));
  if (!toDeactivateFunc || toDeactivateFunc(response)) co_await root->Deactivate();
  co_return response;
}

}  // namespace client
