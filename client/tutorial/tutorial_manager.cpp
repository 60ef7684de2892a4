#include "client/tutorial/tutorial_manager.h"

#include "client/contracts/active_game_status.h"
#include "client/state/tutorial/tutorial_global_data.h"
#include "client/tutorial/new_player.h"
#include "client/tutorial/tutorial_scene.h"
#include "client/ui/scenes/show_scene_as.h"
#include "client/utils/async/async_task_utils.h"
#include "platform/core/log.h"
#include "platform/scene/scenes.h"

namespace client {

using namespace platform;

void TutorialManager::GameAboutToStart(const engine::GameDTO& gameDto) {
  DisposeWorldManager();
  if (TutorialManagerWorld2::ShouldRunTutorialWorld(_needs.Resources, gameDto)) {
    _tutorialWorldManager = _needs.Container.Create<TutorialManagerWorld2>();
  } else {
    _tutorialWorldManager = _needs.Container.Create<TutorialManagerWorld1>();
  }
  _needs.Tutorial.SetState(_tutorialWorldManager->StartTutorialStateType());
}

Task<> TutorialManager::GameStarted() {
  try {
    if (_tutorialWorldManager) co_await _tutorialWorldManager->GameStarted();
  } catch (const CancelledException& cancellation) {
    Log::Warning(cancellation.what());
  }
}

void TutorialManager::Dispose() {
  DisposeWorldManager();
  if (!Application::GetLifetime().IsClosed()) _needs.Tutorial.SetState(TutorialStateType::NoTutorial);
}

void TutorialManager::DisposeWorldManager() {
  if (const auto manager = std::exchange(_tutorialWorldManager, nullptr)) manager->Dispose();
}

Task<> TutorialScenesController::ShowGame(ActiveGameStatus activeGameStatus, bool) {
  _isEntering = true;
  const Hold entering([this] { _isEntering = false; });
  const auto scene = co_await ShowSceneAs<TutorialSceneController>(*this, SceneConsts::Tutorial);
  scene->Manager().GameAboutToStart(*activeGameStatus.ActiveGame);
  Bindings late = scene->GetTutorialLateExtraBindingsForGame(*activeGameStatus.ActiveGame);
  co_await ShowGameWith(std::move(activeGameStatus), std::move(late));
  if (scene) scene->Manager().GameStarted().Forget();
}

Task<> TutorialScenesController::UnloadGame() {
  // Waits until the run has opened completely, because a run that was over already may be closed at once.
  co_await WaitWhile([this] { return _isEntering; });
  co_await UnloadTutorial();
  co_await ScenesController::UnloadGame();
}

}  // namespace client
