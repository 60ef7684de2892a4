/*
 * Shows a scene and hands back its root as the type the caller expects, so that callers need no
 * cast of their own.
 */
#pragma once

#include "client/ui/scenes/scene_controller.h"
#include "client/ui/scenes/scenes_controller.h"

namespace client {

// Throws if the scene's root has another type.
template <class TRoot>
platform::Task<platform::Ref<TRoot>> ShowSceneAs(ScenesController& scenes, SceneName scene,
                                                 platform::ExtraBindings bindings = {}, bool mayBeLoaded = false) {
  const platform::Weak<SceneController> shown = co_await scenes.Show(scene, std::move(bindings), mayBeLoaded);
  // If Get() gives null, the cast does too, so one exception covers a missing root and a mistyped
  // one.
  TRoot* const root = dynamic_cast<TRoot*>(shown.Get());
  if (!root) throw platform::Exception("Scene " + scene.ToString() + " was not shown with the expected root");
  co_return platform::Ref<TRoot>(root);
}

}  // namespace client
