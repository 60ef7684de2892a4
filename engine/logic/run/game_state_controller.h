// Decides where a run goes between spins: on to a pick, to the end of its stage, to the next stage, or to its end.
//
// Whoever answers an input state drops it from the queue afterwards and then calls MoveOn(), after which the run always
// waits for something that can be answered. A completed stage is paid exactly once, and is left only when everything
// that it queued has been answered. All operations throw for a run whose world or stage content doesn't have.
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

  // After a spin has been counted and its gain added, while the state that asked for it is still the current one.
  void ProcessPostSpinState(const IGameContext& context);

  // Also for a run that waits already: what it asks may have lost its answers.
  void MoveOn(const IGameContext& context);
  // These two act only on a run that waits for nothing.
  bool TryProgressToNextStage(const IGameContext& context);
  // Queues the next spin, or the end of the run when it has none left.
  void TryAddPreSpinInputState(const IGameContext& context);

  // Queues a spin behind whatever the run waits for. The stage can't end before that spin is played.
  void AddPreSpinInputState(const IGameContext& context);

  // Sets up the stage at the run's current index.
  void StartNewStage(const IGameContext& context);
  // Whatever the run still waits for.
  void ProgressToNextStage(const IGameContext& context);

 private:
  bool TryAwardStageCompleted(const IGameContext& context);
  void CompleteStage(const IGameContext& context);
  void TryStartEndlessMode(const IGameContext& context);
  platform::Ref<StageCompletedEvent> CreateStageCompletedEvent(const IGameContext& context,
                                                               std::int32_t inGameCurrencyAmountAwarded,
                                                               ConcreteRewards stageEndRewards);
  bool TryEndGame(const IGameContext& context);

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

// Whether the run has gathered the coins that its stage asks for.
bool DidAchieveRentAmount(const IGameContext& context);

}  // namespace engine
