// Opens the tutorial's scene for every run. It is loaded before the run's scene and unloaded before it. Its manager
// decides what the tutorial does in that run.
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
  struct Needs {
    platform::Scene& Container;
    const VarnholdResourceProvider& Resources;
    TutorialGlobalData& Tutorial;
  };
  explicit TutorialManager(const Needs& needs) : _needs(needs) {}

  // Called before the run's scene is loaded, so that its components find the right state.
  void GameAboutToStart(const engine::GameDTO& gameDto);
  // Ends when the run's script has ended or was interrupted.
  platform::Task<> GameStarted();
  void Dispose() override;

 private:
  void DisposeWorldManager();

  const Needs _needs;
  platform::Ref<BaseTutorialManagerWorld> _tutorialWorldManager;
};

class TutorialScenesController final : public ScenesController {
 public:
  using ScenesController::ScenesController;

  // Doesn't wait for the script, which runs beside the run's main loop.
  platform::Task<> ShowGame(ActiveGameStatus activeGameStatus, bool isTutorial) override;
  platform::Task<> UnloadGame() override;

 private:
  bool _isEntering = false;
};

}  // namespace client
