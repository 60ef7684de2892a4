// A hall outside any run, in which the player's counters stay in sight. The game starts in a run, and never comes here.
#pragma once

#include "client/ui/scenes/scene_controller.h"
#include "client/utils/data/shared_resource_access.h"

namespace client {

class EngineNotificationsContainer;
class PiggyBankClientData;
class TargetableProviderHolder;

class LobbySceneController final : public SceneController {
 public:
  void Inject(const TargetableProviderHolder& targetableProvider, const PiggyBankClientData& piggyBank,
              EngineNotificationsContainer& notifications);

  // It is not drawn while any of these holds lasts.
  platform::Hold RequestHide() { return _hideSharedResource.Acquire(); }

  static void Describe(platform::Description<LobbySceneController>& type);

 private:
  void Awake() override;
  void KeepCountersInSight();

  platform::Ptr<const TargetableProviderHolder> _targetableProvider;
  platform::Ptr<const PiggyBankClientData> _piggyBank;
  platform::Ptr<EngineNotificationsContainer> _notifications;
  std::vector<platform::Weak<platform::CanvasGroup>> _canvasesForStopRendering;
  SharedResourceAccess _hideSharedResource;
};

}  // namespace client
