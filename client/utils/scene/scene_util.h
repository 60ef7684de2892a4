// Loading and unloading scenes by their numbers, each at most once however many ask for it.
#pragma once

#include <functional>
#include <vector>

#include "client/utils/data/shared_resource_access.h"
#include "platform/scene/scenes.h"

namespace client {

class SceneUtil {
 public:
  static bool IsSceneLoaded(int sceneIndex);

  // False when it was loaded already. Whoever comes while it loads waits for that load, and gets true.
  static platform::Task<bool> TryLoadSceneAdditive(int sceneIndex, platform::ExtraBindings bindings = {});
  // The extra ones first, and without the bindings.
  static platform::Task<> EnsureScenesLoadAdditive(int sceneToLoad, platform::ExtraBindings bindings,
                                                   std::vector<int> extraSceneIndexesToEnsureLoaded);
  // A frame after the last load, or at once if there was none. What the action throws is logged.
  static platform::Task<> EnsureScenesLoadAdditiveBeforeAction(std::function<void()> action,
                                                               std::vector<int> sceneIndexesToEnsureLoaded);

  static platform::Task<> UnloadScenes(std::vector<int> scenesToUnload);
  static platform::Task<> UnloadAllScenes(const std::vector<int>& scenesToKeep);
  static std::vector<platform::Ref<platform::Scene>> GetActiveScenesInHierarchy() {
    return platform::TheScenes().Loaded();
  }
};

// Says that loading is what the player is waiting for. Scenes load within one frame here, so nothing gives way to it.
class BackgroundLoadingPrioritySharedResource {
 public:
  static platform::Hold RequestHighPriority();
  static bool IsHighPriority();
};

// Pulls another scene in when its own wakes.
class LoadSceneAdditiveIfNotLoaded final : public platform::Component {
 public:
  static void Describe(platform::Description<LoadSceneAdditiveIfNotLoaded>& type);

 private:
  void Awake() override;

  int _sceneToLoad = -1;
};

}  // namespace client
