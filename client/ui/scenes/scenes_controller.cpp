#include "client/ui/scenes/scenes_controller.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include "client/contracts/active_game_status.h"
#include "client/events/event_bus.h"
#include "client/events/game_events.h"
#include "client/ui/fader/game_event_system.h"
#include "client/ui/fader/ui_fader.h"
#include "client/ui/scenes/loading_screen.h"
#include "client/ui/scenes/scene_controller.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "platform/async/application.h"
#include "platform/core/log.h"
#include "platform/reactive/await.h"

namespace client {

using namespace platform;

namespace {

constexpr SceneName ScenesOfARun[] = {"WorldCompletePopup",
                                      "DailyQuestsAndSeasonPass",
                                      "TournamentCenter",
                                      "TournamentLeaderboard",
                                      "DailyQuests",
                                      "NextStagePaymentPopup",
                                      "OutOfSpins",
                                      "StageEndMap",
                                      "DifficultyStageModifiers",
                                      "InterstitialAds",
                                      "RateUsPopUp",
                                      "GoblinScreens",
                                      "SymbolPickFromInventoryPopup",
                                      "HeroCenter",
                                      "MidRunShop",
                                      "KinoaCustomOneButtonOneImageTemplate",
                                      "KinoaProgressionTemplate",
                                      "KinoaLocalizationPopupTemplate",
                                      "ConsecutiveLogin",
                                      "RetentionMilestoneReward",
                                      "QuestionMarkEvent",
                                      "EntityInfoPopup",
                                      "EndRunScreen",
                                      "Picker",
                                      "ModifiersContentPopup",
                                      "BoostSymbolOnGame"};

void ReportNotLoaded(SceneName scene) { Log::Error(fmt::format("Closed {} without being loaded", scene.ToString())); }

UiFader& TheWhiteFader() { return WhiteFader::instance()->Fader(); }

SceneController& GetSceneController(const Scene& scene) {
  std::vector<std::string> tops;
  for (const Ptr<Node> top : scene.TopNodes()) {
    if (const Ptr<SceneController> controller = top->Get<SceneController>()) return *controller;
    tops.push_back(top->ToString());
  }
  // Unloads the scene, because it would otherwise cover the screen and could be neither shown nor unloaded.
  TheScenes().Unload(scene.Name()).Forget();
  throw Exception(fmt::format("No scene controller found on scene {}.\nGO: {}", scene.Name(), fmt::join(tops, ", ")));
}

}  // namespace

ScenesController::ScenesController(const Needs& needs) : _needs(needs) {}

void ScenesController::Initialize() {
  _needs.Loading.OnSharedResourceAccessStatusChange()
      .Subscribe([this](bool isActive) {
        constexpr SceneName scene = SceneConsts::LoadingScreen;
        if (isActive && !IsOpen(scene) && !_currentlyLoadingScenes.contains(scene)) LoadScene(scene).Forget();
      })
      .AddTo(_disposables);
}

const std::map<SceneName, NavigationButtonType>& ScenesController::NavigationScenesDictionary() {
  static const std::map<SceneName, NavigationButtonType> tabs{
      {SceneConsts::TournamentCenter, NavigationButtonType::TournamentCenter},
      {SceneConsts::Equipment, NavigationButtonType::Equipment},
      {SceneConsts::DailyQuestsAndSeasonPass, NavigationButtonType::SeasonPass},
      {SceneConsts::Shop, NavigationButtonType::Shop},
      {SceneConsts::HeroCenter, NavigationButtonType::HeroCenter}};
  return tabs;
}

bool ScenesController::IsAnyNavBarSceneOpenOrLoading() const {
  return std::ranges::any_of(NavigationScenesDictionary(), [this](const auto& tab) {
    return IsOpen(tab.first) || _currentlyLoadingScenes.contains(tab.first);
  });
}

Weak<SceneController> ScenesController::GetLoadedSceneController(SceneName scene) const {
  return IsOpen(scene) ? _sceneControllers.at(scene) : nullptr;
}

Hold ScenesController::ShowLoadingScreen(SharedResourceAccess::Key holder) {
  return _needs.Loading.ShowLoadingScreen(std::move(holder));
}

Task<Weak<SceneController>> ScenesController::Show(SceneName scene, ExtraBindings bindings,
                                                   bool allowShowingEvenIfAlreadyLoaded) {
  co_await WaitWhileUnloading(scene);
  Weak<SceneController> controller = GetLoadedSceneController(scene);
  if (!controller) {
    controller = co_await LoadScene(scene, std::move(bindings));
  } else if (!allowShowingEvenIfAlreadyLoaded) {
    CrashlyticsBridge::Info(fmt::format("Already loaded {}", scene.ToString()));
  }
  if (controller) controller->Show();
  co_return controller;
}

void ScenesController::Hide(SceneName scene) {
  const Weak<SceneController> controller = GetLoadedSceneController(scene);
  controller ? controller->Hide() : ReportNotLoaded(scene);
}

Task<> ScenesController::WaitWhileUnloading(SceneName scene) {
  return Application::Loop().WaitUntil([this, scene] { return !_currentlyUnLoadingScenes.contains(scene); });
}

Task<Weak<SceneController>> ScenesController::LoadScene(SceneName scene, ExtraBindings bindings) {
  co_await WaitWhileUnloading(scene);
  if (IsOpen(scene) || !_currentlyLoadingScenes.insert(scene).second) {
    CrashlyticsBridge::LogException(
        fmt::format("Trying to load {} while it's already loaded or loading", scene.ToString()));
    co_return nullptr;
  }
  const Hold loading([this, scene] { _currentlyLoadingScenes.erase(scene); });
  const bool isCovered = scene == SceneConsts::Game || scene == SceneConsts::Lobby;
  if (isCovered) {
    TheWhiteFader().Display().Forget();
    co_await Application::Loop().DelayFrames(3);
  }
  const Task<Weak<SceneController>> load = LoadSceneInternal(scene, std::move(bindings));
  // Waits for the end without the result, so that the cover is also removed if loading fails.
  co_await load.End();
  co_await Application::Loop().NextFrame();
  if (isCovered) co_await TheWhiteFader().HideAsync();
  co_return load.Result();
}

Task<Weak<SceneController>> ScenesController::LoadSceneInternal(SceneName scene, ExtraBindings bindings) {
  const Hold lock =
      GameEventSystemSingleton::instance()->LockGameEventSystem(fmt::format("LoadSceneInternal {}", scene.ToString()));
  const Weak<Scene> loaded = co_await TheScenes().Load(scene.ToString(), std::move(bindings));
  SceneController& controller = GetSceneController(*loaded);
  AddScene(scene, controller);
  co_return controller;
}

void ScenesController::AddScene(SceneName scene, SceneController& controller) {
  _sceneControllers[scene] = controller;
  _openedScenesIndexes.Add(scene);
  FollowNavBarScenes();
}

void ScenesController::RemoveScene(SceneName scene) {
  _sceneControllers.erase(scene);
  _openedScenesIndexes.Remove(scene);
  FollowNavBarScenes();
}

void ScenesController::FollowNavBarScenes() {
  _isAnyNavBarSceneOpened.Set(
      std::ranges::any_of(NavigationScenesDictionary(), [this](const auto& tab) { return IsOpen(tab.first); }));
}

Task<> ScenesController::UnloadScene(SceneName scene, bool logError) {
  co_await Application::Loop().WaitUntil([this, scene] { return !_currentlyLoadingScenes.contains(scene); });
  if (_currentlyUnLoadingScenes.contains(scene)) co_return co_await Task<>(_currentlyUnLoadingScenes.at(scene));
  if (!IsOpen(scene)) {
    if (logError) ReportNotLoaded(scene);
    co_return;
  }
  // Marked first, because the first step may end a wait, and the waiting code may unload the scene, too.
  TaskSource<> unloaded;
  _currentlyUnLoadingScenes.emplace(scene, unloaded.Task());
  try {
    const Hold mark([this, scene] { _currentlyUnLoadingScenes.erase(scene); });
    if (const Weak<SceneController> controller = GetLoadedSceneController(scene)) {
      co_await controller->DeactivateIfActive();
      co_await TheScenes().Unload(scene.ToString());
    }
    RemoveScene(scene);
  } catch (...) {
    unloaded.Fail(std::current_exception());
  }
  unloaded.Complete();
  co_await unloaded.Task();
}

Task<> ScenesController::ShowGame(ActiveGameStatus activeGameStatus, bool) {
  return ShowGameWith(std::move(activeGameStatus), nullptr);
}

Task<> ScenesController::ShowGameWith(ActiveGameStatus activeGameStatus, Bindings late) {
  const auto early = [&activeGameStatus](Scope& run) { run.RegisterValue(activeGameStatus); };
  co_await Show(SceneConsts::Game, {early, std::move(late)});
  co_await LoadScene(SceneConsts::TopBar);
  co_await LoadScene(SceneConsts::NavigationBar);
  EventBus::Raise(GameSceneLoaded{});
}

Task<> ScenesController::UnloadGame() {
  EventBus::Raise(GameSceneUnLoaded{});
  const Task<> covered = TheWhiteFader().Display();
  co_await WhenAny({covered, Application::Loop().Delay(std::chrono::seconds(5), Clock::Scaled)});
  co_await UnloadAll(PopupsOfTheRun());
  co_await UnloadScene(SceneConsts::NavigationBar);
  co_await UnloadScene(SceneConsts::TopBar);
  // Searches again, because the run goes on until its scene is closed, and may have opened other popups.
  std::vector<SceneName> latecomers = PopupsOfTheRun();
  co_await UnloadScene(SceneConsts::Game);
  // The next run shows level-ups again. These scenes are closed only now, because the old run could otherwise still
  // open them.
  latecomers.insert(latecomers.end(), {"UnlockSequenceScreen", "HeroLevelUp"});
  co_await UnloadAll(std::move(latecomers));
  // Hides the white cover at once, because the background below it looks the same while the next run loads.
  TheWhiteFader().HideImmediate();
}

Task<> ScenesController::UnloadPopupsExcept(std::vector<SceneName> kept) {
  using namespace SceneConsts;
  // The last two don't belong to the run. A save that is being taken over needs its popup until the end.
  kept.insert(kept.end(),
              {Game, TopBar, NavigationBar, Toasts, SceneConsts::LoadingScreen, "CloudSavePopUp", "NoInternetPopup"});
  std::vector<SceneName> popups = _openedScenesIndexes.Items();
  std::erase_if(popups, [&kept](SceneName scene) { return std::ranges::count(kept, scene) != 0; });
  return UnloadAll(std::move(popups));
}

Task<> ScenesController::UnloadAll(std::vector<SceneName> scenes) {
  std::vector<Task<>> unloads;
  for (const SceneName scene : scenes) unloads.push_back(UnloadScene(scene, /*logError=*/false));
  return WhenAll(std::move(unloads));
}

// Includes all other scenes below the run's scope, because they would continue to show the old run.
std::vector<SceneName> ScenesController::PopupsOfTheRun() const {
  std::vector<SceneName> popups(std::begin(ScenesOfARun), std::end(ScenesOfARun));
  const Ptr<Scope> run = IsOpen(SceneConsts::Game) ? TheScenes().Find(SceneConsts::Game) : nullptr;
  for (const SceneName scene : _openedScenesIndexes) {
    if (scene == SceneConsts::TopBar || scene == SceneConsts::NavigationBar) continue;
    const Ptr<Scene> open = TheScenes().Find(scene);
    if (run && open && open->Parent() == run && std::ranges::count(ScenesOfARun, scene) == 0) popups.push_back(scene);
  }
  return popups;
}

Task<> ScenesController::UnloadLobby() {
  co_await UnloadScene(SceneConsts::NavigationBar);
  co_await UnloadScene(SceneConsts::Lobby);
}

Task<> ScenesController::HardResetAll(std::vector<SceneName> scenesToNotUnload) {
  const auto isKept = [&](SceneName scene) { return std::ranges::count(scenesToNotUnload, scene) != 0; };
  co_await Application::Loop().WaitUntil([&] { return std::ranges::all_of(_currentlyLoadingScenes, isKept); });
  std::vector<SceneName> open = _openedScenesIndexes.Items();
  std::erase_if(open, isKept);
  std::ranges::sort(open, std::greater(), [](SceneName scene) {
    const Ptr<Scene> loaded = TheScenes().Find(scene);
    return loaded ? loaded->Number() : std::nullopt;
  });
  for (const SceneName scene : open) co_await UnloadScene(scene, /*logError=*/false);
}

Task<> ScenesController::WaitUntilSceneIsUnloaded(SceneName scene) {
  co_await AwaitFirstValue(
      _openedScenesIndexes.ObserveRemove().Where([this, scene](const auto&) { return !IsOpen(scene); }));
}

}  // namespace client
