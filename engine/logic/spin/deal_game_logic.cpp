/*
 * Plays out one spin on a board whose entities act on themselves and on each other. Execute fills
 * a queue from the board and the relics and goes through it three times: before the spin, for the
 * main effects, and after it. Effects come back through the methods that change gains, counters
 * and luck or that create, destroy and transform entities, and these can lengthen the queue while
 * it is being walked. EndSpin must follow Execute, because it reads the gains collected on the
 * board and books them in the game.
 */
#include "engine/logic/spin/deal_game_logic.h"

#include "engine/config/entities/symbol_metadata.h"
#include "engine/contracts/signals.h"
#include "engine/foundations/math_utils.h"
#include "engine/foundations/random_provider.h"
#include "engine/foundations/signals.h"
#include "engine/logic/spin/entity_factory.h"
#include "engine/logic/spin/entity_logic_decorator.h"
#include "engine/logic/spin/game_board_controller.h"
#include "engine/logic/spin/game_system_controller.h"
#include "engine/model/board/cell_history.h"
#include "engine/model/context/spin_context.h"
#include "engine/model/entity/entity_group.h"
#include "engine/model/events/event_container.h"
#include "engine/model/events/game_events.h"
#include "engine/model/run/game.h"

namespace engine {

using platform::Make;
using platform::Ptr;
using enum ComponentLifecycleType;

namespace {

// Far more than any real spin needs. The limit stops spins in which items keep destroying and creating each other.
constexpr std::size_t MaxQueueLength = 1000;

// An entity counts as leaving from the moment its destruction begins, so code that runs during the
// destruction cannot destroy or transform it again.
bool IsLeaving(const IEntityDecorator& entity) {
  return entity.State == SymbolStateType::BeingDestroyed || entity.State == SymbolStateType::Destroyed;
}

// True for the stand-in of an empty cell. Items can choose an empty cell, because it keeps the coins of a symbol that
// has left.
bool IsNobody(const IEntityDecorator& entity) { return entity.InstanceId() == InstanceId::EmptyId; }

// Only symbols can be indestructible; for entities with other metadata this is false.
bool IsIndestructible(const IEntityDecorator& entity) {
  const auto metadata = platform::As<const SymbolEntityMetadata>(entity.FindMetadata());
  return metadata && metadata->RemovalType == SymbolRemovalType::Indestructible;
}

// Without a source there is nothing that could opt out, so the stake applies.
bool IgnoresStake(const IGameSpinContext& context) {
  const auto metadata = context.Source() ? context.Source()->FindMetadata() : nullptr;
  return metadata && metadata->ShouldIgnoreSpinMultiplier;
}

// Follows an entity through its transformations. Returns nothing if it was destroyed.
Ptr<IEntityDecorator> SurvivorOf(Ptr<IEntityDecorator> entity) {
  while (entity && entity->Successor) entity = entity->Successor;
  return entity && !IsLeaving(*entity) ? entity : nullptr;
}

}  // namespace

DealGameLogicController::DealGameLogicController(const IGameContext& command, Board& board, bool writeEvents)
    : IGameLogicController(writeEvents),
      _command(command),
      _board(board),
      _signals(command.Container().GetInstance<GameSignalController>()),
      _systems(command.Container().GetInstance<GameSystemController>()),
      _entityFactory(command.Container().GetInstance<EntityFactory>()),
      _boardController(command.Container().GetInstance<GameBoardController>()),
      _debug(command.Container().GetInstance<IDebug>()),
      _executionQueue(_systems, board) {}

// ---- The order of a spin

void DealGameLogicController::Execute(Ptr<EventContainer> events) {
  // The flag is set and tested in one step, so a second call changes nothing and gains are not
  // collected twice.
  if (std::exchange(_didExecute, true)) {
    _debug.Log("Execute called more than once on result object.", DebugMessageType::Error);
    return;
  }
  // The queue must be filled before the start signal, because entities created in response to it
  // are inserted into the queue.
  BuildQueue();
  IGameSpinContext& root = _command.Container().GetInstance<GameSpinContextProvider>().CreateNew(
      this, _command.Game(), nullptr, nullptr, _board, _command.Player(), events);
  _signals.SendSignal(SpinStartedSignal{root});
  RunPass(PreSpin, root);
  RunMainPass(root);
  RunPass(PostSpin, root);
  // Sent after all three passes but before EndSpin books the gain, so receivers can still change
  // what the board pays.
  _signals.SendSignal(PreSpinEndedSignal{root});
}

void DealGameLogicController::EndSpin(EventContainer& events) {
  Game& game = *_command.Game();
  const std::int32_t stake = _board.SpinAmountInvested();
  // The board collects gains as if for a stake of 1, and the stake is applied once here. A total
  // of 40 with a stake of 3 yields 120 coins, uses up 3 of the stage's spins and enters the
  // sliding window as a single value of 120. Counters and luck are multiplied when they change
  // instead.
  const std::int64_t gain = SafeLongMultiplication(_board.CalculateTotalGain(), stake);
  game.StageData.RemainingStageSpins -= stake;
  game.StageData.Balance = SafeLongAddition(game.StageData.Balance, gain);
  game.GameSessionData.TotalAmountOfSpins += stake;
  game.DynamicDifficultyData.AverageCoinsPerSpinSlidingWindow.AddValue(gain);
  IGameSpinContext& ended = _command.Container().GetInstance<GameSpinContextProvider>().CreateNew(
      this, game, nullptr, nullptr, _board, _command.Player(), events);
  // Sent last, so that receivers see the new balance and the reduced number of spins.
  _signals.SendSignal(SpinEndedSignal{ended, gain, game.StageData.CurrentStageSpinNumber});
}

// Fixes the order of turns: the cells column by column, then the relics. A relic that is not in
// effect is left out and so gets no turn in any of the passes.
void DealGameLogicController::BuildQueue() {
  _executionQueue.Reserve(_board.Cells().size() + _board.Relics().size());
  for (std::int32_t x = 0; x < _board.Size().x; ++x) {
    for (const Cell& cell : _board.GetCellsInColumn(x)) {
      if (cell.Entity) _executionQueue.Append(*cell.Entity);
    }
  }
  for (const BaseEntityContainer* const slot : _board.Relics()) {
    if (slot->Entity && slot->Entity->WrappedEntity().InEffect) _executionQueue.Append(*slot->Entity);
  }
}

void DealGameLogicController::RunPass(ComponentLifecycleType phase, const IGameSpinContext& root) {
  // The position is a member because HandleNewCreatedEntity needs to know whose turn it is. The
  // size is read anew each round, so entities added during the pass get their turn too.
  for (_queueIndex = 0; _queueIndex < _executionQueue.Size(); ++_queueIndex) {
    IEntityDecorator& entity = _executionQueue[_queueIndex];
    Run(phase, root, entity, entity);
  }
}

// Each entity in turn is the target: first those that reach it act on it, in queue order, and then
// its own Self phase runs. An entity created meanwhile is placed right after the current one and
// has its turn next.
void DealGameLogicController::RunMainPass(const IGameSpinContext& root) {
  ExecutionQueue& queue = _executionQueue;
  for (_queueIndex = 0; _queueIndex < queue.Size(); ++_queueIndex) {
    IEntityDecorator& target = queue[_queueIndex];
    for (std::size_t i = queue.FindWhoReaches(target, 0); i < queue.Size(); i = queue.FindWhoReaches(target, i + 1)) {
      MeetInReach(root, i, target);
    }
    Run(Self, root, target, target);
  }
}

inline void DealGameLogicController::Run(ComponentLifecycleType phase, const IGameSpinContext& parent,
                                         IEntityDecorator& source, IEntityDecorator& target) {
  // Most entities do nothing in most phases. Only Self concerns them all, because it pays their worth.
  if (phase == Self || source.Components().ActsIn(phase, _systems)) Activate(phase, parent, source, target);
}

inline void DealGameLogicController::Meet(const IGameSpinContext& parent, IEntityDecorator& source,
                                          IEntityDecorator& target) {
  const EntityGameComponentController& components = source.Components();
  // A source that is still being destroyed may act. Destroy relies on this when it lets its victim
  // meet the others one last time.
  if (!components.ActsIn(Other, _systems) || source.State == SymbolStateType::Destroyed) return;
  if (components.ActsBeyondNeighbors(_systems) || source.AdjacencyRequirementRemoved || source.IsAdjacentTo(target)) {
    Activate(Other, parent, source, target);
  }
}

// The caller must already know that the source reaches the target, because distance is not checked
// here, unlike in Meet.
inline void DealGameLogicController::MeetInReach(const IGameSpinContext& parent, std::size_t place,
                                                 IEntityDecorator& target) {
  IEntityDecorator& source = _executionQueue[place];
  if (&source == &target || source.State == SymbolStateType::Destroyed) return;
  const Ptr<const EntityGroup> targets = _executionQueue.TargetsOf(place);
  // No group of targets means that the source acts on every type. Otherwise the target's type must
  // be in the group, or the board must let the target pass for others.
  if (!targets || targets->Contains(target.TypeId()) || (parent.Board() && parent.Board()->PassesForOthers(target))) {
    Activate(Other, parent, source, target);
  } else if (const auto passer = platform::As<EntityLogicDecorator>(source)) {
    // The source is not activated for this target, but it is told that the target was passed over.
    passer->PassBy(target);
  }
}

void DealGameLogicController::Activate(ComponentLifecycleType phase, const IGameSpinContext& parent,
                                       IEntityDecorator& source, IEntityDecorator& target) {
  // The context lives on the stack for this one activation. It is linked to its parent, so nested
  // effects can be traced back to what caused them.
  GameSpinContext context(parent, source, target);
  source.TryActivate(phase, context);
}

// Settles the meetings of an entity that is about to leave, in both directions: the others act on
// it, and it acts on them. Without this, an entity destroyed early would miss those whose turn is
// still to come. The walk runs from the end of the queue to the front; for a size of 3 it visits
// 2, 1 and 0.
void DealGameLogicController::TryResolveOthers(IGameSpinContext& context, IEntityDecorator& toResolve) {
  for (std::size_t i = _executionQueue.Size(); i-- > 0;) {
    // Most entities don't act on others. For them, only the entities that reach them matter.
    if (!toResolve.Components().MayActIn(Other)) {
      const auto reaching = _executionQueue.FindLastWhoReaches(toResolve, i);
      if (!reaching) return;
      // Jumps over the entities in between. If the walk is at place 5 and the nearest one that
      // reaches the entity is at 2, the places 5, 4 and 3 are skipped.
      i = *reaching;
    }
    IEntityDecorator& other = _executionQueue[i];
    if (&other == &toResolve) continue;
    if (_executionQueue.Reaches(i, toResolve)) MeetInReach(context, i, toResolve);
    if (toResolve.Components().MayActIn(Other)) Meet(context, toResolve, other);
  }
}

void DealGameLogicController::HandleNewCreatedEntity(const IGameSpinContext& context, IEntityDecorator& entity) {
  // A symbol for which there was no free cell has no container and takes no part in the spin.
  if (!entity.Container) return;
  if (_executionQueue.Size() >= MaxQueueLength) {
    _debug.Log("The spin does not end; " + entity.ToString() + " takes no part in it", DebugMessageType::Error);
    return;
  }
  // With the turn at place 2, the new entity goes to place 3 and is next. After a pass the index
  // equals the size, and the minimum then puts the entity at the end.
  _executionQueue.Insert(std::min(_queueIndex + 1, _executionQueue.Size()), entity);
  // The new entity acts on the entities whose turn is over, because it missed them.
  for (std::size_t i = 0; i < _queueIndex; ++i) {
    if (&_executionQueue[i] != &entity) Meet(context, entity, _executionQueue[i]);
  }
}

// ---- Gains, counters and luck

void DealGameLogicController::AddValueGain(IGameSpinContext& context, IBoardContainer& cell, std::int64_t value,
                                           bool logInHistory) {
  // A value of 0 changes nothing, so it leaves no event either. Negative values are allowed and
  // lower the gain.
  if (value == 0) return;
  const std::int64_t previous = cell.Gains.BaseValue;
  cell.Gains.BaseValue += value;
  // The coins have been added by now, so hiding a gain from the history affects only what is
  // shown.
  if (!logInHistory || !WritesEvents()) return;
  RegisterHistoryRow(CellHistoryRow::CreateAdd(context.Source(), GetEntityOrEmpty(cell, context), value));
  RegisterEvent(context, Make<CellValueChangedEvent>(CreateEventSourceContext(context), CellDTO::Map(cell), previous,
                                                     cell.Gains.BaseValue));
}

void DealGameLogicController::MultiplyGain(IGameSpinContext& context, IBoardContainer& cell, float multiplier) {
  // A loss is left alone, so that a multiplier cannot make it bigger. A cell at 0 does take the
  // multiplier, which then applies to coins added later.
  if (cell.Gains.BaseValue < 0) return;
  // Multipliers build on each other: 2 followed by 3 gives 6. They are kept apart from the base
  // value and do not fall below 0.
  cell.Gains.Multipliers = std::max(cell.Gains.Multipliers * multiplier, 0.0f);
  if (WritesEvents()) {
    RegisterHistoryRow(CellHistoryRow::CreateMultiply(context.Source(), multiplier, GetEntityOrEmpty(cell, context)));
    RegisterEvent(context,
                  Make<CellMultipliedEvent>(CreateEventSourceContext(context), CellDTO::Map(cell), multiplier));
  }
  // Unlike the event, the signal does not depend on WritesEvents, so its receivers act the same in
  // a spin that records nothing.
  _signals.SendSignal(CellMultipliedSignal{context, cell, multiplier});
}

void DealGameLogicController::AddToEntityCounter(IGameSpinContext& context, std::int32_t toAdd,
                                                 bool ignoreSpinInvestment) {
  // Counters are not touched by EndSpin, so the stake has to be applied here: 2 with a stake of 3
  // adds 6. Either the caller or the source's metadata can turn this off.
  if (!ignoreSpinInvestment && !IgnoresStake(context)) toAdd *= _board.SpinAmountInvested();
  if (toAdd == 0 || context.Target()->State != SymbolStateType::Regular) return;
  BaseEntity& target = context.Target()->WrappedEntity();
  const std::int32_t previous = target.Counter();
  target.AddToCounter(toAdd);
  // The entity may refuse the change, and then there is neither an event nor a signal.
  if (target.Counter() == previous) return;
  if (WritesEvents()) {
    RegisterEvent(context, Make<CounterChangedEvent>(CreateEventSourceContext(context), previous, target.Counter(),
                                                     target.InstanceId));
  }
  // Carries the amount after the stake was applied, which can differ from the actual change of the
  // counter.
  _signals.SendSignal(CounterIncreasedSignal{context, toAdd});
}

void DealGameLogicController::IncreaseLuck(IGameSpinContext& context, float amount) {
  // Luck goes straight to the game and not through the board, so the stake is applied here: 0.5
  // with a stake of 3 becomes 1.5.
  if (!IgnoresStake(context)) amount *= static_cast<float>(_board.SpinAmountInvested());
  context.Game()->PickerLuckData.IncreaseLuck(amount);
  if (!WritesEvents()) return;
  const platform::Guid sourceType = context.Source() ? context.Source()->TypeId() : platform::Guid();
  RegisterEvent(context, Make<LuckIncreasedByEntityEvent>(CreateEventSourceContext(context), sourceType, amount));
}

// ---- Entities that come and go

Ptr<IEntityDecorator> DealGameLogicController::CreateEntity(IGameSpinContext& context,
                                                            const SymbolMetadataReferences& references,
                                                            const std::optional<SimpleVector2Int>& spawnPosition) {
  // The new entity may already have been transformed or destroyed by the time Create returns.
  // Everything below works with what became of it, or stops if nothing is left.
  const Ptr<IEntityDecorator> created = SurvivorOf(_entityFactory.Create(context, references));
  if (!created) return nullptr;
  if (created->EntityMetadata().Type() == EntityType::Symbol) Place(*created, spawnPosition);
  if (WritesEvents()) {
    // Spawned symbols are shown as coming from the target.
    EventSourceContext source = CreateEventSourceContext(context);
    if (auto* const entitySource = std::get_if<EntityEventSourceContext>(&source); entitySource && context.Target()) {
      entitySource->SourceInstanceId = context.Target()->InstanceId();
    }
    const auto position = created->Container ? created->Container->Position() : std::nullopt;
    RegisterEvent(context, Make<EntityCreatedEvent>(source, created->WrappedEntity(), position));
    RegisterHistoryRow(CellHistoryRow::CreateSpawn(context.Target(), created));
  }
  // Comes after the creation event, so that events from the entity's first meetings follow its
  // appearance.
  HandleNewCreatedEntity(context, *created);
  return created;
}

// Uses the wanted cell if it is empty and otherwise a random empty one. On a full board the symbol
// stays without a cell, and HandleNewCreatedEntity then leaves it out of the spin.
void DealGameLogicController::Place(IEntityDecorator& symbol, const std::optional<SimpleVector2Int>& spawnPosition) {
  platform::ScratchList<Cell*> emptyCells;
  emptyCells.reserve(_board.Cells().size());
  Cell* chosen = nullptr;
  for (Cell* const cell : _board.Cells()) {
    if (cell->Entity) continue;
    emptyCells.push_back(cell);
    if (cell->Position() == spawnPosition) chosen = cell;
  }
  if (emptyCells.empty()) return;
  if (!chosen) chosen = _command.Container().GetInstance<IRandomProvider>().PickOne(emptyCells);
  _board.SetEntityInCell(platform::Ref<IEntityDecorator>(&symbol), chosen);
}

void DealGameLogicController::TakeOffBoard(const IEntityDecorator& entity) {
  // The cell may have been given to another entity in the meantime, and that one must not be
  // removed.
  if (entity.Container && entity.Container->Entity.Get() == &entity) _board.SetEntityInCell(nullptr, entity.Container);
}

void DealGameLogicController::Destroy(IGameSpinContext& context, Ptr<IEntityDecorator> toDestroy) {
  // These cases are ignored silently, so callers need not check whether their target can be
  // destroyed.
  if (!toDestroy || IsNobody(*toDestroy) || IsLeaving(*toDestroy) || IsIndestructible(*toDestroy)) return;
  IEntityDecorator& victim = *toDestroy;
  // The state changes before anything else runs. If an effect below tries to destroy the same
  // entity again, the check above stops it.
  const SymbolStateType previousState = std::exchange(victim.State, SymbolStateType::BeingDestroyed);
  // The victim gets its Self phase now, because its worth would be lost if its turn had not come
  // yet.
  Run(Self, context, victim, victim);
  _signals.SendSignal(EntityDestroyedSignal{context, victim});
  // The cell is cleared before the last meetings, so a symbol spawned by one of them can already
  // take the place.
  TakeOffBoard(victim);
  TryResolveOthers(context, victim);
  if (WritesEvents()) {
    RegisterEvent(context, Make<EntityDestroyedEvent>(CreateEventSourceContext(context), victim.InstanceId()));
    RegisterHistoryRow(CellHistoryRow::CreateDestroy(context.Source(), victim));
  }
  // Runs in the destroyer's context, so that the victim's components can see what destroyed it.
  if (previousState == SymbolStateType::Regular) victim.TryActivate(OnDestroyed, context);
  // From here on, Meet and MeetInReach skip the entity, although it keeps its place in the queue.
  victim.State = SymbolStateType::Destroyed;
  if (const auto symbol = platform::As<const Symbol>(victim.WrappedEntity())) {
    _boardController.RemoveSymbol(context, *symbol);
  }
}

Ptr<IEntityDecorator> DealGameLogicController::TransformEntity(IGameSpinContext& context,
                                                               const platform::Guid& newMetadataId) {
  const Ptr<IEntityDecorator> old = context.Target();
  // Only symbols that are not already leaving can be transformed. In all other cases the result is
  // null and nothing has changed.
  if (!old || IsLeaving(*old)) return nullptr;
  const Ptr<Symbol> symbol = platform::As<Symbol>(old->WrappedEntity());
  if (!symbol) return nullptr;

  // The old entity never gets the state Destroyed, so it still runs its remaining phases.
  old->State = SymbolStateType::BeingDestroyed;
  Run(Self, context, *old, *old);
  // The same symbol object lives on under a new entity ID. It is taken out of the inventory and
  // added again in a new wrapper, while the old wrapper stays in the queue.
  symbol->References.SetEntityId(newMetadataId);
  _boardController.RemoveSymbol(context, *symbol);
  TakeOffBoard(*old);

  IEntityDecorator& transformed = _entityFactory.AddEntityToInventory(context, _entityFactory.Wrap(*symbol));
  // The link lets SurvivorOf get from the old wrapper to the new one.
  old->Successor = transformed;
  // The new entity takes over the old cell only if nothing has moved in since it was cleared.
  if (old->Container && !old->Container->Entity) {
    _board.SetEntityInCell(platform::Ref<IEntityDecorator>(&transformed), old->Container);
  }
  // Must happen before the phases below, which run with this context as their parent and should
  // not see the old entity there.
  context.UpdateSourceAndTargetByEntityId(transformed);
  Run(OnCreated, context, transformed, transformed);
  Run(Self, context, transformed, transformed);
  HandleNewCreatedEntity(context, transformed);
  if (WritesEvents()) {
    RegisterEvent(context, Make<EntityTransformedEvent>(CreateEventSourceContext(context), newMetadataId));
  }
  return transformed;
}

// ---- What the player is shown

void DealGameLogicController::RegisterEvent(IGameSpinContext& context, platform::Ref<const IGameEvent> event) {
  if (!WritesEvents()) return;
  // A missing event is logged and not thrown, so a mistake in what is shown does not break off the
  // spin.
  if (!event) return _debug.Log(platform::ArgumentException("Value cannot be null.", "e"));
  context.EventsContainer()->Events.Add(std::move(event));
}

void DealGameLogicController::RegisterHistoryRow(const CellHistoryRow& row) {
  // A row about base worth belongs to the cell of the entity that pays it; other rows belong to
  // the cell of the entity they affect. Without a container there is no history, and the row is
  // dropped.
  const CellHistoryRow::Entity owner = row.Type == CellHistoryRow::RowType::BaseWorth ? row.Actor : row.Target;
  if (WritesEvents() && owner && owner->Container) owner->Container->History()->Add(HistoryRowDTO::Map(row));
}

}  // namespace engine
