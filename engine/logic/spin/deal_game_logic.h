// The evaluation of one spin.
//
// Symbols, column by column, and then the relics in effect form a queue, which is walked three times:
//   1. each runs PreSpin;
//   2. each in turn is the target: every other one runs Other on it, and then it runs Self;
//   3. each runs PostSpin.
// What is created on the way joins the queue right behind the entity whose turn it is. Nothing ever leaves the queue: a
// destroyed entity just doesn't act any more.
#pragma once

#include <cstddef>

#include "engine/logic/spin/execution_queue.h"
#include "engine/logic/spin/game_logic.h"
#include "engine/model/enumerations/entity_types.h"

namespace engine {

class Board;
class EntityFactory;
class GameBoardController;
class GameSignalController;
class GameSystemController;
class IDebug;
class IGameContext;
struct EventContainer;

class DealGameLogicController final : public IGameLogicController {
 public:
  // The context and the board outlive it.
  DealGameLogicController(const IGameContext& command, Board& board, bool writeEvents);

  // Once. The effects stay usable afterwards, for those who act when the spin has ended.
  void Execute(platform::Ptr<EventContainer> events);
  // Once that is over: the stage gets what the board has earned, and hears that its spin has ended.
  void EndSpin(EventContainer& events);

  using IGameLogicController::AddValueGain;
  using IGameLogicController::CreateEntity;
  using IGameLogicController::MultiplyGain;
  void RegisterEvent(IGameSpinContext& context, platform::Ref<const IGameEvent> event) override;
  void RegisterHistoryRow(const CellHistoryRow& row) override;
  void AddValueGain(IGameSpinContext& context, IBoardContainer& cell, std::int64_t value, bool logInHistory) override;
  void MultiplyGain(IGameSpinContext& context, IBoardContainer& cell, float multiplier) override;
  void AddToEntityCounter(IGameSpinContext& context, std::int32_t toAdd, bool ignoreSpinInvestment) override;
  void IncreaseLuck(IGameSpinContext& context, float amount) override;
  platform::Ptr<IEntityDecorator> CreateEntity(IGameSpinContext& context, const SymbolMetadataReferences& references,
                                               const std::optional<SimpleVector2Int>& spawnPosition) override;
  platform::Ptr<IEntityDecorator> TransformEntity(IGameSpinContext& context,
                                                  const platform::Guid& newMetadataId) override;
  void Destroy(IGameSpinContext& context, platform::Ptr<IEntityDecorator> toDestroy) override;
  void TryResolveOthers(IGameSpinContext& context, IEntityDecorator& toResolve) override;

 private:
  void BuildQueue();
  void RunPass(ComponentLifecycleType phase, const IGameSpinContext& root);
  void RunMainPass(const IGameSpinContext& root);
  void Run(ComponentLifecycleType phase, const IGameSpinContext& parent, IEntityDecorator& source,
           IEntityDecorator& target);
  void Meet(const IGameSpinContext& parent, IEntityDecorator& source, IEntityDecorator& target);
  // The same for one in the queue that is known to reach the target.
  void MeetInReach(const IGameSpinContext& parent, std::size_t place, IEntityDecorator& target);
  // Apart from those above, which mostly end without it.
  [[gnu::noinline]] static void Activate(ComponentLifecycleType phase, const IGameSpinContext& parent,
                                         IEntityDecorator& source, IEntityDecorator& target);
  void Place(IEntityDecorator& symbol, const std::optional<SimpleVector2Int>& spawnPosition);
  void TakeOffBoard(const IEntityDecorator& entity);
  void HandleNewCreatedEntity(const IGameSpinContext& context, IEntityDecorator& entity);

  const IGameContext& _command;
  Board& _board;
  GameSignalController& _signals;
  GameSystemController& _systems;
  EntityFactory& _entityFactory;
  GameBoardController& _boardController;
  IDebug& _debug;
  ExecutionQueue _executionQueue;
  std::size_t _queueIndex = 0;
  bool _didExecute = false;
};

}  // namespace engine
