// Loads and unloads scenes by their numbers. Each is loaded only once, even if several callers need it.
#pragma once

#include <functional>
#include <vector>

#include "client/utils/data/shared_resource_access.h"
#include "platform/scene/scenes.h"

namespace client {

class SceneUtil {
 public:
  static bool IsSceneLoaded(int sceneIndex);

  // Returns false if the scene was loaded already. If it is being loaded, waits for that and returns true.
  static platform::Task<bool> TryLoadSceneAdditive(int sceneIndex, platform::ExtraBindings bindings = {});
  // Loads the additional scenes first. They don't get the bindings.
  static platform::Task<> EnsureScenesLoadAdditive(int sceneToLoad, platform::ExtraBindings bindings,
                                                   std::vector<int> extraSceneIndexesToEnsureLoaded);
  // Calls the action a frame after the last scene has loaded, or at once if none had to be loaded. If the action
  // throws, that is logged.
  static platform::Task<> EnsureScenesLoadAdditiveBeforeAction(std::function<void()> action,
                                                               std::vector<int> sceneIndexesToEnsureLoaded);

  static platform::Task<> UnloadScenes(std::vector<int> scenesToUnload);
  static platform::Task<> UnloadAllScenes(const std::vector<int>& scenesToKeep);
  static std::vector<platform::Ref<platform::Scene>> GetActiveScenesInHierarchy() {
    return platform::TheScenes().Loaded();
  }
};

// Tells that the player waits for loading. So far this has no effect, because scenes load within one frame.
class BackgroundLoadingPrioritySharedResource {
 public:
  static platform::Hold RequestHighPriority();
  static bool IsHighPriority();
};

// Loads another scene when its own scene wakes up.
class LoadSceneAdditiveIfNotLoaded final : public platform::Component {
 public:
  static void Describe(platform::Description<LoadSceneAdditiveIfNotLoaded>& type);

 private:
  void Awake() override;

  int _sceneToLoad = -1;
};

}  // namespace client
