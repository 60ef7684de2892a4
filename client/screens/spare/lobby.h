// A screen outside of any run, in which the player's counters are visible. So far the game never opens it, because it
// starts in a run.
#pragma once

#include "client/ui/scenes/scene_controller.h"
#include "client/utils/data/shared_resource_access.h"

namespace client {

class EngineNotificationsContainer;
class PiggyBankClientData;
class TargetableProviderHolder;

class LobbySceneController final : public SceneController {
 public:
  struct Needs {
    const TargetableProviderHolder& Targets;
    const PiggyBankClientData& PiggyBank;
    EngineNotificationsContainer& Notifications;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  // The lobby isn't drawn while at least one of these holds exists.
  platform::Hold RequestHide() { return _hideSharedResource.Acquire(); }

  static void Describe(platform::Description<LobbySceneController>& type);

 private:
  void Awake() override;
  void KeepCountersInSight();

  platform::Late<Needs> _needs;
  std::vector<platform::Weak<platform::CanvasGroup>> _canvasesForStopRendering;
  SharedResourceAccess _hideSharedResource;
};

}  // namespace client
