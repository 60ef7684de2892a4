// Evaluates one spin.
//
// The symbols, column by column, and then the relics in effect form a queue. The evaluation goes through it three
// times:
//   1. Each entity runs PreSpin.
//   2. Each entity in turn is the target: all others run Other on it, and then it runs Self.
//   3. Each entity runs PostSpin.
// Entities that are created meanwhile join the queue right behind the one whose turn it is. Entities are never removed
// from the queue: destroyed ones just don't act any more.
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
  // The context and the board must outlive this object.
  DealGameLogicController(const IGameContext& command, Board& board, bool writeEvents);

  // Call it once. The effects stay usable afterwards, for items that act when the spin has ended.
  void Execute(platform::Ptr<EventContainer> events);
  // Call it after Execute(). Adds what the board has earned to the stage, and signals that the spin has ended.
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
  // The same for an entity in the queue that is known to reach the target.
  void MeetInReach(const IGameSpinContext& parent, std::size_t place, IEntityDecorator& target);
  // Kept out of line, because the functions above mostly return without calling it.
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
