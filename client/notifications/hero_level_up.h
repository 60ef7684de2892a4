// Collects the player's level-ups, shows them together when the run allows it, and lets the engine pay them. After the
// run has delayed them, they are shown only when a stage is completed.
//
// If a level-up has unlocked a hero, the hero is presented when the next run, the hero centre or the tournament is
// opened.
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
class HeroesData;
class IGrantBook;
class IMetaEngineBridge;
class PlayerDataController;
class RateUsHandler;
class ScenesController;
class UnlockProgressionRepository;
class VarnholdResourceProvider;

class HeroLevelUpNotificationHandler final : public IDelayedHeroLevelUpCoordinator,
                                             public platform::IInitializable,
                                             public platform::IDisposable {
 public:
  struct Needs {
    const VarnholdResourceProvider& Resources;
    const UnlockProgressionRepository& Unlocks;
    IGrantBook& Grants;
    ScenesController& Scenes;
    EngineNotificationsContainer& Notifications;
    IMetaEngineBridge& MetaBridge;
    PlayerDataController& PlayerData;
    const HeroesData& Heroes;
    RateUsHandler& RateUs;
    AnalyticsManager& Analytics;
  };
  explicit HeroLevelUpNotificationHandler(const Needs& needs) : _needs(needs) {}
  void Initialize() override;
  void Dispose() override { _disposables.Dispose(); }

  void DelayHeroLevelUpNotification() override;
  std::optional<HeroLevelUpProgressModel> TryGetHeroLevelUpProgressModel() const override;
  // Only one screen is shown at a time. If the screen fails, that is reported, and the level-ups are paid anyway.
  platform::Task<> TryShowHeroLevelUpNotification(bool checkIsDelayed) override;
  platform::ReadOnlyReactiveProperty<bool> IsDelayingDisplay() const override { return _isDelayingDisplay; }

 private:
  using LevelUps = std::vector<platform::Ref<engine::HeroLevelUpNotification>>;

  LevelUps Collected() const;
  platform::Task<> ShowNewLevelUps();
  platform::Task<bool> ShowScreen();
  platform::Task<> Acknowledge(LevelUps levelUps);
  void QueueHeroUnlockedPopup();

  const Needs _needs;

  SingleExecutionGate _displayGate;
  bool _isDelayed = false;
  platform::ReactiveProperty<bool> _isDelayingDisplay;
  platform::DisposalList _disposables;
};

}  // namespace client
