// From the end of one run to the start of the next: the closing screen, what a victory has unlocked, and who sails
// next. The run's scene has closed when either flow ends.
#pragma once

#include "client/screens/run_end/run_ended_model.h"
#include "engine/model/enumerations/run_types.h"
#include "platform/async/task.h"

namespace client {

class IDelayedHeroLevelUpCoordinator;
class IGameController;
class IWelcomeGift;
class RunDiary;
class RunEnd;
class ScenesControllerTransitionContext;
class UnlockProgressionRepository;

class RunFinishedFlow {
 public:
  RunFinishedFlow(const RunEndedModelFactory& models, const GameDataController& gameData,
                  const VarnholdResourceProvider& resourceProvider, const UnlockProgressionRepository& unlocks,
                  ScenesController& scenes, IGameController& gameController,
                  ScenesControllerTransitionContext& transition, IDelayedHeroLevelUpCoordinator& levelUps,
                  RunDiary& diary, RunEnd& end, platform::Ptr<IWelcomeGift> welcomeGift)
      : _models(models),
        _gameData(gameData),
        _resourceProvider(resourceProvider),
        _unlocks(unlocks),
        _scenes(scenes),
        _gameController(gameController),
        _transition(transition),
        _levelUps(levelUps),
        _diary(diary),
        _end(end),
        _welcomeGift(welcomeGift) {}

  // When every stage has been cleared.
  platform::Task<> ShowRunFinished();
  // When the game is over, and the player doesn't go on. Whoever left at the page of a lost run isn't told of an old
  // defeat, but may choose who sails next.
  platform::Task<> HandleNormalGame(bool isSeen = false);

 private:
  platform::Task<> ShowUnlocks();
  platform::Task<> MoveOn(engine::HeroType hero, bool isVictory);

  const RunEndedModelFactory& _models;
  const GameDataController& _gameData;
  const VarnholdResourceProvider& _resourceProvider;
  const UnlockProgressionRepository& _unlocks;
  ScenesController& _scenes;
  IGameController& _gameController;
  ScenesControllerTransitionContext& _transition;
  IDelayedHeroLevelUpCoordinator& _levelUps;
  RunDiary& _diary;
  RunEnd& _end;
  platform::Ptr<IWelcomeGift> _welcomeGift;
};

}  // namespace client
