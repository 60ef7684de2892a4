// Collects the player's level-ups, shows them together when the run allows, and has the engine pay them. Once the run
// has delayed them, only a completed stage asks for them again.
//
// A hero who was unlocked on the way is presented as the next run is entered.
#pragma once

#include <vector>

#include "client/contracts/run/run_notifications.h"
#include "client/utils/data/single_execution_gate.h"
#include "platform/container/container.h"

namespace engine {
struct HeroLevelUpNotification;
}

namespace client {

class AnalyticsManager;
class EngineNotificationsContainer;
class IGrantBook;
class IMetaEngineBridge;
class PlayerDataController;
class RunDiary;
class ScenesController;
class UnlockProgressionRepository;
class VarnholdResourceProvider;

class HeroLevelUpNotificationHandler final : public IDelayedHeroLevelUpCoordinator,
                                             public platform::IInitializable,
                                             public platform::IDisposable {
 public:
  HeroLevelUpNotificationHandler(const VarnholdResourceProvider& resourceProvider,
                                 const UnlockProgressionRepository& unlockRepository, IGrantBook& grants,
                                 ScenesController& scenesController,
                                 EngineNotificationsContainer& notificationsContainer,
                                 IMetaEngineBridge& metaEngineBridge, PlayerDataController& playerData,
                                 AnalyticsManager& analytics, RunDiary& diary)
      : _resourceProvider(resourceProvider),
        _unlockRepository(unlockRepository),
        _grants(grants),
        _scenesController(scenesController),
        _notificationsContainer(notificationsContainer),
        _metaEngineBridge(metaEngineBridge),
        _playerData(playerData),
        _analytics(analytics),
        _diary(diary) {}
  void Initialize() override;
  void Dispose() override { _additions.Dispose(); }

  void DelayHeroLevelUpNotification() override;
  std::optional<HeroLevelUpProgressModel> TryGetHeroLevelUpProgressModel() const override;
  // One display at a time. A screen that fails is reported, and the level-ups are paid all the same.
  platform::Task<> TryShowHeroLevelUpNotification(bool checkIsDelayed) override;
  platform::ReadOnlyReactiveProperty<bool> IsDelayingDisplay() const override { return _isDelayingDisplay; }

 private:
  using LevelUps = std::vector<platform::Ref<engine::HeroLevelUpNotification>>;

  LevelUps Collected() const;
  platform::Task<> ShowNewLevelUps();
  platform::Task<bool> ShowScreen();
  platform::Task<> Acknowledge(LevelUps levelUps);

  const VarnholdResourceProvider& _resourceProvider;
  const UnlockProgressionRepository& _unlockRepository;
  IGrantBook& _grants;
  ScenesController& _scenesController;
  EngineNotificationsContainer& _notificationsContainer;
  IMetaEngineBridge& _metaEngineBridge;
  PlayerDataController& _playerData;
  AnalyticsManager& _analytics;
  RunDiary& _diary;

  SingleExecutionGate _displayGate;
  bool _isDelayed = false;
  platform::ReactiveProperty<bool> _isDelayingDisplay;
  platform::Subscription _additions;
};

}  // namespace client
