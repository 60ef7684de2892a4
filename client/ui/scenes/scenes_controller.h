// Loads, shows, hides and unloads screens by their names. It knows nothing about their contents. Loading and unloading
// the same scene never overlap. Input is locked while a scene is loaded.
#pragma once

#include <cstdint>
#include <map>
#include <set>
#include <vector>

#include "client/ui/scenes/scene_consts.h"
#include "client/utils/data/shared_resource_access.h"
#include "platform/reactive/collection.h"
#include "platform/scene/scenes.h"

namespace client {

struct ActiveGameStatus;
class LoadingScreenContext;
class SceneController;

enum class NavigationButtonType : std::int32_t {
  PermaItems,
  HeroCenter,
  PlayerProgressionMap,
  TournamentCenter,
  Shop,
  Equipment,
  Achievement,
  SeasonPass,
};

class ScenesController : public platform::IInitializable, public platform::IDisposable {
 public:
  struct Needs {
    LoadingScreenContext& Loading;
  };
  explicit ScenesController(const Needs& needs);

  void Initialize() override;
  void Dispose() override { _disposables.Dispose(); }

  // The scenes that are tabs of the navigation bar.
  static const std::map<SceneName, NavigationButtonType>& NavigationScenesDictionary();
  // Ordered by age, the oldest first. Contains a scene until it has been unloaded completely.
  const platform::ReactiveCollection<SceneName>& OpenedScenesIndex() const { return _openedScenesIndexes; }
  const platform::ReadOnlyReactiveProperty<bool>& IsAnyNavBarSceneOpened() const { return _isAnyNavBarSceneOpened; }
  // True from the moment of the tap, when the run is still visible.
  bool IsAnyNavBarSceneOpenOrLoading() const;
  platform::Weak<SceneController> GetLoadedSceneController(SceneName scene) const;

  // Loads the scene if it isn't open yet. If it is open, `bindings` are ignored. If it is being loaded already, reports
  // that and returns nothing.
  platform::Task<platform::Weak<SceneController>> Show(SceneName scene, platform::ExtraBindings bindings = {},
                                                       bool allowShowingEvenIfAlreadyLoaded = false);
  void Hide(SceneName scene);
  platform::Task<platform::Weak<SceneController>> LoadScene(SceneName scene, platform::ExtraBindings bindings = {});

  // Opens the run's scene, whose scope gets the status, and then the two bars.
  virtual platform::Task<> ShowGame(ActiveGameStatus activeGameStatus, bool isTutorial = false);

  // If the scene is being unloaded already, waits for that. `logError` applies if the scene isn't open.
  platform::Task<> UnloadScene(SceneName scene, bool logError = true);
  // Unloads the run and everything that belongs to it, behind a white cover.
  virtual platform::Task<> UnloadGame();
  // Unloads what is open above the run. The two bars stay, and so do popups that don't belong to the run.
  platform::Task<> UnloadPopupsExcept(std::vector<SceneName> kept);
  platform::Task<> UnloadLobby();
  platform::Task<> UnloadTutorial() { return UnloadScene(SceneConsts::Tutorial); }
  // Unloads one scene after the other, beginning with the highest number.
  platform::Task<> HardResetAll(std::vector<SceneName> scenesToNotUnload);
  // If the scene isn't open, waits until any other scene is unloaded.
  platform::Task<> WaitUntilSceneIsUnloaded(SceneName scene);

  platform::Hold ShowLoadingScreen(SharedResourceAccess::Key holder);

 protected:
  // `late` is called after the run's own installers, so it can replace their bindings.
  platform::Task<> ShowGameWith(ActiveGameStatus activeGameStatus, platform::Bindings late);

 private:
  std::vector<SceneName> PopupsOfTheRun() const;
  platform::Task<> UnloadAll(std::vector<SceneName> scenes);
  bool IsOpen(SceneName scene) const { return _sceneControllers.contains(scene); }
  platform::Task<> WaitWhileUnloading(SceneName scene);
  platform::Task<platform::Weak<SceneController>> LoadSceneInternal(SceneName scene, platform::ExtraBindings bindings);
  void AddScene(SceneName scene, SceneController& controller);
  void RemoveScene(SceneName scene);
  void FollowNavBarScenes();

  const Needs _needs;
  std::map<SceneName, platform::Weak<SceneController>> _sceneControllers;
  platform::ReactiveCollection<SceneName> _openedScenesIndexes;
  platform::ReactiveProperty<bool> _isAnyNavBarSceneOpened{false};
  std::set<SceneName> _currentlyLoadingScenes;
  std::map<SceneName, platform::Task<>> _currentlyUnLoadingScenes;
  platform::DisposalList _disposables;
};

}  // namespace client
