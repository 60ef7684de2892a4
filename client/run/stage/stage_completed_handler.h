// The end of a stage: the bar fills up, milestones that are due are claimed, and the map opens. When the next spin is
// offered, the new stage is announced, and the board may grow.
#pragma once

#include "client/infra/content/resource_query.h"
#include "client/run/machine/spin_events.h"

namespace engine {
class IAnalyticsEventProvider;
}

namespace client {

class BoardGrowth;
class GameDataController;
class HeroesData;
class IInGameNotificationCoordinator;
class IInterstitialAdsContext;
class IMainGameStateController;
class IMetaEngineBridge;
class PlayerDataController;
class ScenesController;
class ScenesControllerTransitionContext;
class SpecialStageContext;
class StageCompletedAnimationPlayer;
class TutorialGlobalEvents;
class VarnholdResourceProvider;
struct StageCompletedData;

class StageCostReachedClientEventHandler final : public BaseSpinEventHandler<StageCostReachedClientEvent> {
 public:
  explicit StageCostReachedClientEventHandler(StageCompletedAnimationPlayer& player) : _animationPlayer(player) {}

 private:
  platform::Task<> HandleInternal(platform::Ref<const StageCostReachedClientEvent>, SpinContext&) override;

  StageCompletedAnimationPlayer& _animationPlayer;
};

class StageCompletedEventHandler : public BaseSpinEventHandler<engine::StageCompletedEvent> {
 public:
  StageCompletedEventHandler(const VarnholdResourceProvider& resourceProvider, IMetaEngineBridge& metaEngineBridge,
                             GameDataController& gameData, PlayerDataController& playerData, HeroesData& heroesData,
                             const SpecialStageContext& specialStages, IInterstitialAdsContext& interstitialAds,
                             engine::IAnalyticsEventProvider& analytics, AudioLinkManager& audioLink,
                             ScenesController& scenes, ScenesControllerTransitionContext& transitions,
                             TutorialGlobalEvents& tutorialEvents, StageCompletedAnimationPlayer& animationPlayer);
  void Inject(AnimationSpeedRageContext& rage, IMainGameStateController& mainGameStateController,
              IInGameNotificationCoordinator& gameNotificationCoordinator, BoardGrowth& boardGrowth,
              const VarnholdResourceQuery& resourceQuery);

 protected:
  using Event = engine::StageCompletedEvent;
  using Data = platform::Ref<const StageCompletedData>;

  bool IsBlockingInput() const override { return false; }
  platform::Task<> HandleInternal(platform::Ref<const Event> event, SpinContext& context) override;
  // Runs beside the run's main loop.
  virtual platform::Task<> PlayPostStageCompletedAnimation(Data data, platform::Hold requestDelayChestFTUE);

  platform::Task<Data> CreateStageCompletedData(platform::Ref<const Event> event, bool isBestScore = false);
  void ReportStageCleared(const StageCompletedData& data, bool isBestScore) const;
  // True if the run ends with this stage.
  bool IsLastStage() const;
  // Waits until the next stage offers its first spin.
  platform::Task<> WaitForNextStage() const;

  const VarnholdResourceProvider& _resourceProvider;
  IMetaEngineBridge& _metaEngineBridge;
  GameDataController& _gameData;
  PlayerDataController& _playerData;
  HeroesData& _heroesData;
  const SpecialStageContext& _specialStageContext;
  IInterstitialAdsContext& _interstitialAdsContext;
  engine::IAnalyticsEventProvider& _analyticsEventProvider;
  AudioLinkManager& _audioLink;
  ScenesController& _scenesController;
  ScenesControllerTransitionContext& _transitionContext;
  TutorialGlobalEvents& _tutorialGlobalEvents;
  StageCompletedAnimationPlayer& _stageCompletedAnimationPlayer;
  platform::Ptr<IMainGameStateController> _mainGameStateController;
  platform::Ptr<IInGameNotificationCoordinator> _gameNotificationCoordinator;
  platform::Ptr<BoardGrowth> _boardGrowth;
  platform::Ptr<const VarnholdResourceQuery> _resourceQuery;

 private:
  platform::Task<> ShowMap(Data data, std::function<void()> releasePlayerLevel);
};

}  // namespace client
