// Every run passes through the tutorial: its scene is loaded before the run's, and unloaded before it too. Its manager
// chooses what the tutorial does in that run.
#pragma once

#include "client/tutorial/world_manager.h"
#include "client/ui/scenes/scenes_controller.h"
#include "platform/container/container.h"

namespace engine {
struct GameDTO;
}

namespace platform {
class Scene;
}

namespace client {

class TutorialGlobalData;

class TutorialManager final : public platform::IDisposable {
 public:
  TutorialManager(platform::Scene& container, const VarnholdResourceProvider& resourceProvider,
                  TutorialGlobalData& tutorialGlobalData)
      : _container(container), _resourceProvider(resourceProvider), _tutorialGlobalData(tutorialGlobalData) {}

  // Before the run's scene is loaded, so that its hooks find the state set.
  void GameAboutToStart(const engine::GameDTO& gameDto);
  // Ends with the run's script, also when that is cut short.
  platform::Task<> GameStarted();
  void Dispose() override;

 private:
  void DisposeWorldManager();

  platform::Scene& _container;
  const VarnholdResourceProvider& _resourceProvider;
  TutorialGlobalData& _tutorialGlobalData;
  platform::Ref<BaseTutorialManagerWorld> _tutorialWorldManager;
};

class TutorialScenesController final : public ScenesController {
 public:
  using ScenesController::ScenesController;

  // It doesn't wait for the script, which runs beside the run's loop.
  platform::Task<> ShowGame(ActiveGameStatus activeGameStatus, bool isTutorial) override;
  platform::Task<> UnloadGame() override;

 private:
  bool _isEntering = false;
};

}  // namespace client
