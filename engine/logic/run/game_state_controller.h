// Decides what comes next in a run between spins: a pick, the end of the stage, the next stage, or the end of the run.
//
// Code that handles the answer to an input state must remove the state from the queue and then call MoveOn(). After
// that the run always waits for something that can be answered. A completed stage is paid exactly once, and the run
// leaves it only when everything that it queued has been answered. All functions throw for a run whose world or stage
// is missing in content.
#pragma once

#include <cstdint>

#include "engine/contracts/rewards.h"

namespace engine {

class ContentLockerHandler;
class GameBoardController;
class GameMetadataController;
class GameSignalController;
class INotificationService;
class IRewardLogicController;
class InGameShopService;
class RemoveEntityController;
class RerollPickerController;
class StageEndEventController;
class SymbolPickController;
struct StageCompletedEvent;

class GameStateController {
 public:
  GameStateController(const GameMetadataController& content, SymbolPickController& symbolPickController,
                      RerollPickerController& rerollPickerController, RemoveEntityController& removeEntityController,
                      GameBoardController& boardController, GameSignalController& signals,
                      InGameShopService& shopService, INotificationService& notifications,
                      const ContentLockerHandler& lockers, StageEndEventController& stageEndEventController,
                      IRewardLogicController& rewardLogicController)
      : _content(content),
        _symbolPickController(symbolPickController),
        _rerollPickerController(rerollPickerController),
        _removeEntityController(removeEntityController),
        _boardController(boardController),
        _signals(signals),
        _shopService(shopService),
        _notifications(notifications),
        _lockers(lockers),
        _stageEndEventController(stageEndEventController),
        _rewardLogicController(rewardLogicController) {}

  // Call it after a spin has been counted and its gain added, while the input state that asked for the spin is still
  // the current one.
  void ProcessPostSpinState(const IGameContext& context);

  // May also be called while the run is waiting, because the current question may have lost its last possible answer.
  void MoveOn(const IGameContext& context);
  // These two do nothing while the run is waiting for an answer.
  bool TryProgressToNextStage(const IGameContext& context);
  // Queues the next spin, or the end of the run if no spins are left.
  void TryAddPreSpinInputState(const IGameContext& context);

  // Queues a spin behind everything that the run is waiting for. The stage cannot end before that spin is played.
  void AddPreSpinInputState(const IGameContext& context);

  // Sets up the stage at the run's current index.
  void StartNewStage(const IGameContext& context);

 private:
  bool TryAwardStageCompleted(const IGameContext& context);
  void TryStartEndlessMode(const IGameContext& context);
  platform::Ref<StageCompletedEvent> CreateStageCompletedEvent(const IGameContext& context,
                                                               std::int32_t inGameCurrencyAmountAwarded,
                                                               ConcreteRewards stageEndRewards);
  bool TryEndGame(const IGameContext& context);
  void ProgressToNextStage(const IGameContext& context);

  const GameMetadataController& _content;
  SymbolPickController& _symbolPickController;
  RerollPickerController& _rerollPickerController;
  RemoveEntityController& _removeEntityController;
  GameBoardController& _boardController;
  GameSignalController& _signals;
  InGameShopService& _shopService;
  INotificationService& _notifications;
  const ContentLockerHandler& _lockers;
  StageEndEventController& _stageEndEventController;
  IRewardLogicController& _rewardLogicController;
};

// Whether the run has the coins that its stage costs.
bool DidAchieveRentAmount(const IGameContext& context);

}  // namespace engine
