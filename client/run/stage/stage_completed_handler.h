// The end of a stage: the bar fills up, milestones that are due are claimed, and the map opens. When the next spin is
// offered, the new stage is announced, and the board may grow.
#pragma once

#include "client/run/machine/spin_events.h"

namespace engine {
class IAnalyticsEventProvider;
}

namespace client {

class BoardGrowth;
class GameDataController;
class IInGameNotificationCoordinator;
class IInterstitialAdsContext;
class IMainGameStateController;
class PlayerDataController;
class ScenesController;
class ScenesControllerTransitionContext;
class StageCompletedAnimationPlayer;
class StageCompletedDataFactory;
class TutorialGlobalEvents;
struct StageCompletedData;

class StageCostReachedClientEventHandler final : public BaseSpinEventHandler<StageCostReachedClientEvent> {
 public:
  struct Needs {
    StageCompletedAnimationPlayer& StageBar;
  };
  explicit StageCostReachedClientEventHandler(const Needs& needs) : _needs(needs) {}

 private:
  platform::Task<> HandleInternal(platform::Ref<const StageCostReachedClientEvent>, SpinContext&) override;

  const Needs _needs;
};

class StageCompletedEventHandler : public BaseSpinEventHandler<engine::StageCompletedEvent> {
 public:
  struct Needs : SpinEventHandlerBase::Needs {
    GameDataController& GameData;
    PlayerDataController& PlayerData;
    IInterstitialAdsContext& Interstitials;
    engine::IAnalyticsEventProvider& Analytics;
    AudioLinkManager& Audio;
    ScenesController& Scenes;
    ScenesControllerTransitionContext& Transition;
    TutorialGlobalEvents& TutorialEvents;
    StageCompletedAnimationPlayer& StageBar;
    IMainGameStateController& Loop;
    IInGameNotificationCoordinator& RunNotifications;
    BoardGrowth& Growth;
    const StageCompletedDataFactory& CompletedStage;
  };
  void Inject(const Needs& needs) {
    SpinEventHandlerBase::Inject(needs);
    _needs = needs;
  }

 protected:
  using Event = engine::StageCompletedEvent;
  using Data = platform::Ref<const StageCompletedData>;

  bool IsBlockingInput() const override { return false; }
  platform::Task<> HandleInternal(platform::Ref<const Event> event, SpinContext& context) override;
  // Runs beside the run's main loop.
  virtual platform::Task<> PlayPostStageCompletedAnimation(Data data, platform::Hold requestDelayChestFTUE);

  void ReportStageCleared(const StageCompletedData& data, bool isBestScore) const;
  // True if the run ends with this stage.
  bool IsLastStage() const;
  // Waits until the next stage offers its first spin.
  platform::Task<> WaitForNextStage() const;

  platform::Late<Needs> _needs;

 private:
  platform::Task<> ShowMap(Data data, std::function<void()> releasePlayerLevel);
};

}  // namespace client
