// Loads, shows, hides and unloads screens by their names; what a screen is stays with the screen, and popups.h has
// the ways to wait for one. A load and an unload of one scene never overlap, and input is locked during a load.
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
  explicit ScenesController(LoadingScreenContext& loadingScreenContext);

  void Initialize() override;
  void Dispose() override { _disposables.Dispose(); }

  // The scenes that are tabs of the navigation bar.
  static const std::map<SceneName, NavigationButtonType>& NavigationScenesDictionary();
  // Oldest first. A scene is among them until its unload has ended.
  const platform::ReactiveCollection<SceneName>& OpenedScenesIndex() const { return _openedScenesIndexes; }
  const platform::ReadOnlyReactiveProperty<bool>& IsAnyNavBarSceneOpened() const { return _isAnyNavBarSceneOpened; }
  // True from the tap on, while the run is still on the screen.
  bool IsAnyNavBarSceneOpenOrLoading() const;
  platform::Weak<SceneController> GetLoadedSceneController(SceneName scene) const;

  // Loads it unless it is open, in which case the bindings go unused. Absent, and reported, if it is being loaded.
  platform::Task<platform::Weak<SceneController>> Show(SceneName scene, platform::ExtraBindings bindings = {},
                                                       bool allowShowingEvenIfAlreadyLoaded = false);
  void Hide(SceneName scene);
  platform::Task<platform::Weak<SceneController>> LoadScene(SceneName scene, platform::ExtraBindings bindings = {});

  // The run's scene, whose scope is given the status, and then the two bars.
  virtual platform::Task<> ShowGame(ActiveGameStatus activeGameStatus, bool isTutorial = false);

  // Joins an unload that is under way. `logError` is for a scene that isn't open.
  platform::Task<> UnloadScene(SceneName scene, bool logError = true);
  // The run and all that belongs to it, behind the white fader.
  virtual platform::Task<> UnloadGame();
  // Those of the run; its bars are none.
  platform::Task<> UnloadPopupsExcept(std::vector<SceneName> kept);
  platform::Task<> UnloadLobby();
  platform::Task<> UnloadTutorial() { return UnloadScene(SceneConsts::Tutorial); }
  // The highest number first, one after another.
  platform::Task<> HardResetAll(std::vector<SceneName> scenesToNotUnload);
  // For a scene that isn't open, until any other is unloaded.
  platform::Task<> WaitUntilSceneIsUnloaded(SceneName scene);

  platform::Hold ShowLoadingScreen(SharedResourceAccess::Key holder);

 protected:
  // `late` runs after the run's own installers, so it may replace what they have bound.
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

  LoadingScreenContext& _loadingScreenContext;
  std::map<SceneName, platform::Weak<SceneController>> _sceneControllers;
  platform::ReactiveCollection<SceneName> _openedScenesIndexes;
  platform::ReactiveProperty<bool> _isAnyNavBarSceneOpened{false};
  std::set<SceneName> _currentlyLoadingScenes;
  std::map<SceneName, platform::Task<>> _currentlyUnLoadingScenes;
  platform::DisposalList _disposables;
};

}  // namespace client
