// From the end of one run to the start of the next: the closing screen, and what a victory has unlocked. The run's
// scene has closed when either flow ends.
#pragma once

#include <optional>

#include "client/screens/run_end/run_ended_model.h"
#include "engine/model/enumerations/run_types.h"
#include "platform/async/task.h"

namespace client {

class IGameController;
class ScenesControllerTransitionContext;
class UnlockProgressionRepository;

class RunFinishedFlow {
 public:
  RunFinishedFlow(const RunEndedModelFactory& models, const GameDataController& gameData,
                  const VarnholdResourceProvider& resourceProvider, const UnlockProgressionRepository& unlocks,
                  ScenesController& scenes, IGameController& gameController,
                  ScenesControllerTransitionContext& transition)
      : _models(models),
        _gameData(gameData),
        _resourceProvider(resourceProvider),
        _unlocks(unlocks),
        _scenes(scenes),
        _gameController(gameController),
        _transition(transition) {}

  // When every stage has been cleared.
  platform::Task<> ShowRunFinished();
  // When the game is over, and the player doesn't go on.
  platform::Task<> HandleNormalGame();

 private:
  platform::Task<> ShowUnlocks();
  // With the same hero, unless another is named.
  platform::Task<> MoveOn(std::optional<engine::HeroType> hero = {});

  const RunEndedModelFactory& _models;
  const GameDataController& _gameData;
  const VarnholdResourceProvider& _resourceProvider;
  const UnlockProgressionRepository& _unlocks;
  ScenesController& _scenes;
  IGameController& _gameController;
  ScenesControllerTransitionContext& _transition;
};

}  // namespace client
