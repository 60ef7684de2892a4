/*
 * Loads and unloads scenes by number, with one set of running loads that callers share across the
 * application. TryLoadSceneAdditive is the core: it checks the loaded scenes, then joins a running
 * load or starts a new one, and the Ensure functions await it for one scene after another. While a
 * scene loads, a hold on the shared priority marks the time as urgent. The component at the end
 * starts such a load by itself and keeps the active scene unchanged.
 */
#include "client/utils/spare/scene_util.h"

#include <algorithm>
#include <set>

#include "client/utils/async/async_task_utils.h"
#include "platform/core/log.h"
#include "platform/scene/component_type.h"

namespace client {

using namespace platform;

namespace {

struct SceneLoads {
  // Numbers of the scenes being loaded now. A number leaves the set when its load ends, which is
  // what other callers wait for.
  std::set<int> SceneLoading;
  SharedResourceAccess Priority;
};

Task<> LoadBehindActiveScene(int sceneIndex) {
  const Weak<Scene> active = TheScenes().Active();
  co_await SceneUtil::TryLoadSceneAdditive(sceneIndex);
  // The weak reference is empty if the earlier scene was destroyed during the load, and then
  // nothing is restored.
  if (active) TheScenes().SetActive(active);
}

}  // namespace

bool SceneUtil::IsSceneLoaded(int sceneIndex) {
  return std::ranges::any_of(TheScenes().Loaded(),
                             [=](const Ref<Scene>& scene) { return scene->Number() == sceneIndex; });
}

Task<bool> SceneUtil::TryLoadSceneAdditive(int sceneIndex, ExtraBindings bindings) {
  if (IsSceneLoaded(sceneIndex)) co_return false;
  std::set<int>& loading = PerApplication<SceneLoads>().SceneLoading;
  if (!loading.insert(sceneIndex).second) {
    co_await WaitWhile([&] { return loading.contains(sceneIndex); });
    co_return true;
  }
  // Runs even if the load throws. Without it the number would stay in the set and callers waiting
  // for this scene would never continue.
  const Hold flag([&] { loading.erase(sceneIndex); });
  const Hold priority = BackgroundLoadingPrioritySharedResource::RequestHighPriority();
  co_await TheScenes().Load(TheScenes().NameOf(sceneIndex), std::move(bindings));
  co_return true;
}

Task<> SceneUtil::EnsureScenesLoadAdditive(int sceneToLoad, ExtraBindings bindings,
                                           std::vector<int> extraSceneIndexesToEnsureLoaded) {
  for (const int extra : extraSceneIndexesToEnsureLoaded) co_await TryLoadSceneAdditive(extra);
  co_await TryLoadSceneAdditive(sceneToLoad, std::move(bindings));
}

Task<> SceneUtil::EnsureScenesLoadAdditiveBeforeAction(std::function<void()> action,
                                                       std::vector<int> sceneIndexesToEnsureLoaded) {
  bool hasLoadedAny = false;
  // `|=` evaluates its right side even when the flag is already true. With `||` the remaining
  // scenes would not be loaded after the first success.
  for (const int index : sceneIndexesToEnsureLoaded) hasLoadedAny |= co_await TryLoadSceneAdditive(index);
  if (hasLoadedAny) co_await Application::Loop().NextFrame();
  if (action) RunGuarded(action);
}

Task<> SceneUtil::UnloadScenes(std::vector<int> scenesToUnload) {
  for (const int index : scenesToUnload) {
    if (IsSceneLoaded(index)) co_await TheScenes().Unload(TheScenes().NameOf(index));
  }
}

Task<> SceneUtil::UnloadAllScenes(const std::vector<int>& scenesToKeep) {
  std::vector<int> others;
  for (const Ref<Scene>& scene : TheScenes().Loaded()) {
    // Scenes without a number are left loaded.
    if (scene->Number() && std::ranges::count(scenesToKeep, *scene->Number()) == 0) others.push_back(*scene->Number());
  }
  // The list is moved into the task's own parameter, so the task doesn't depend on `scenesToKeep`
  // after this function has returned.
  return UnloadScenes(std::move(others));
}

Hold BackgroundLoadingPrioritySharedResource::RequestHighPriority() {
  return PerApplication<SceneLoads>().Priority.Acquire();
}

bool BackgroundLoadingPrioritySharedResource::IsHighPriority() {
  return PerApplication<SceneLoads>().Priority.IsUsed();
}

void LoadSceneAdditiveIfNotLoaded::Describe(Description<LoadSceneAdditiveIfNotLoaded>& type) {
  type.Members<&LoadSceneAdditiveIfNotLoaded::_sceneToLoad>().Tagged(Shorthand{"_sceneToLoad"});
}

void LoadSceneAdditiveIfNotLoaded::Awake() {
  if (_sceneToLoad == -1) return Log::Error("No scene selected", this);
  LoadBehindActiveScene(_sceneToLoad).Forget();
}

}  // namespace client
