/*
 * Runs real spins on a board that a test lays out by hand. Define calls add types to the content,
 * while Place and Equip put instances into the inventory and remember where symbols go. SetBoard
 * turns this into a board and the logic that runs on it, loading the content first if definitions
 * were added. Spin calls SetBoard, executes the logic and then records where the symbols ended up,
 * so the next spin continues from there.
 */
#include "tests/support/spin_bench.h"

#include "engine/contracts/signals.h"
#include "engine/foundations/signals.h"
#include "engine/logic/nodes/values/groups.h"
#include "engine/logic/spin/entity_logic_decorator.h"
#include "engine/logic/spin/game_board_controller.h"
#include "engine/logic/systems/root/lifecycle_action.h"
#include "engine/model/context/spin_context.h"

namespace engine {

using platform::Ptr;
using platform::Ref;

namespace {

// Throws an error that explains how to register the type. The engine's rules would only say that the type is unknown.
SpinBench::Components AllListed(SpinBench::Components components) {
  // Looks up the components themselves, not the actions inside them, so an action made by Does
  // passes without being registered.
  for (const SpinBench::Component& component : components) {
    const IGameComponent& own = *component;
    if (!platform::FindType(typeid(own))) platform::ThrowUnregistered({&own, nullptr, &typeid(own)});
  }
  return components;
}

}  // namespace

SpinBench::SpinBench(SimpleVector2Int size) {
  Game->BoardSize = size;
  Game->StageData.RemainingStageSpins = 100;
  Get<GameBoardController>().EnsureMinimumSymbolCount(Context());
}

SpinBench::~SpinBench() {
  for (const std::string& message : Debug.Messages) {
    // Messages begin with their type, so "Log: ..." passes and "Error: ..." fails the test. A test
    // that expects an error has to take it out of the list before the bench is destroyed.
    if (!message.starts_with("Log:")) ADD_FAILURE() << message;
  }
}

SymbolEntityMetadata& SpinBench::DefineSymbol(std::int32_t worth, Components components) {
  SymbolEntityMetadata& symbol = *Content.Symbols.emplace_back(Make<SymbolEntityMetadata>());
  symbol.Id = platform::Guid::New();
  symbol.Name = "Symbol";
  symbol.Value = Constant(worth);
  symbol.Components = Make<EntityGameComponentController>(AllListed(std::move(components)));
  // Postpones loading to the next SetBoard, so several definitions cost one load, and the test can
  // still edit the returned symbol before it.
  _isLoaded = false;
  return symbol;
}

RelicEntityMetadata& SpinBench::DefineRelic(Components components) {
  RelicEntityMetadata& relic = *Content.Relics.emplace_back(Make<RelicEntityMetadata>());
  relic.Id = platform::Guid::New();
  relic.Name = "Relic";
  relic.Components = Make<EntityGameComponentController>(AllListed(std::move(components)));
  _isLoaded = false;
  return relic;
}

// The symbol replaces the first empty entry of the inventory, so one must be left. It reaches the
// board only with the next SetBoard.
Symbol& SpinBench::Place(SimpleVector2Int position, const SymbolEntityMetadata& type) {
  const auto symbol = Make<Symbol>(SymbolMetadataReferences(type.Id));
  symbol->InstanceId = Game->Inventory.GenerateNextInstanceId();
  *std::ranges::find(Game->Inventory.Symbols(), nullptr, &Ref<Symbol>::Get) = symbol;
  _places.emplace_back(position, symbol->InstanceId);
  return *symbol;
}

Symbol& SpinBench::Place(SimpleVector2Int position, std::int32_t worth, Component component) {
  return Place(position, DefineSymbol(worth, component ? Components{component} : Components{}));
}

// The row is y and the character's index is x, so the rows "A." and ".B" put A at (0, 0) and B at
// (1, 1). A character without a type, such as the dot here, places nothing.
void SpinBench::Place(const std::vector<std::string_view>& rows,
                      const std::map<char, Ptr<const SymbolEntityMetadata>>& types) {
  for (std::int32_t y = 0; y < std::ssize(rows); ++y) {
    for (std::int32_t x = 0; x < std::ssize(rows[y]); ++x) {
      if (const auto type = types.find(rows[y][x]); type != types.end()) Place({x, y}, *type->second);
    }
  }
}

Relic& SpinBench::Equip(const RelicEntityMetadata& type) {
  // Leaves an existing entry alone, so a level that the test gave the relic earlier is kept.
  Player.RelicData.Relics.TryAdd(type.Id, {.TypeId = type.Id});
  Relic& relic = *Game->Inventory.Relics().emplace_back(Make<Relic>(RelicMetadataReferences(type.Id)));
  relic.InstanceId = Game->Inventory.GenerateNextInstanceId();
  return relic;
}

Relic& SpinBench::Equip(Component component) { return Equip(DefineRelic({std::move(component)})); }

// Builds everything anew from the inventory and the remembered places. Contexts made earlier are
// reclaimed first, so a test must not go on using them.
void SpinBench::SetBoard() {
  if (!std::exchange(_isLoaded, true)) Load();
  Get<GameSpinContextProvider>().ReclaimAllContexts();
  Events.Events.Clear();
  _board.emplace(Game->BoardSize, Stake);
  auto& content = Get<IGameMetadataController>();
  for (const auto& [position, id] : _places) {
    const Ptr<Symbol> symbol = Game->Inventory.GetSymbolByInstanceId(id);
    // A symbol may have left the inventory since it was placed. Its place then stays empty.
    if (symbol) _board->SetEntityInCell(Make<EntityLogicDecorator>(*symbol, content), (*_board)[position]);
  }
  for (const Ref<Relic>& relic : Game->Inventory.Relics()) {
    _board->AddEquipment(Make<EntityLogicDecorator>(*relic, content));
  }
  // The logic comes last because it is given both the new request and the new board.
  _logic.emplace(_request.emplace(Services, Game, Player, Events), *_board, WritesEvents);
}

// Returns the gain for a stake of one, while the signal carries the gain times the stake: with a
// total of 7 and a stake of 3, the test gets 7 and listeners get 21.
std::int64_t SpinBench::Spin() {
  SetBoard();
  Game->StageData.CurrentStageSpinNumber += Stake;
  _logic->Execute(Events);
  // Counted after the logic has run, so rules that read this total during the spin don't see the
  // spin itself. The stage's spin number, in contrast, already includes it.
  Game->GameSessionData.TotalAmountOfSpins += Stake;
  const std::int64_t total = _board->CalculateTotalGain();
  Get<GameSignalController>().SendSignal(
      SpinEndedSignal{ContextOf(nullptr), total * Stake, Game->StageData.CurrentStageSpinNumber});
  // Reads the places back from the board, so that symbols which moved, appeared or vanished are
  // where the spin left them.
  _places.clear();
  for (const IEntityDecorator& symbol : _board->CurrentSymbols()) {
    _places.emplace_back(*symbol.Container->Position(), symbol.InstanceId());
  }
  return total;
}

Gains SpinBench::GainsOfSpins(int count) {
  Gains gains;
  while (std::ssize(gains) < count) gains.push_back(Spin());
  return gains;
}

IGameSpinContext& SpinBench::ContextOf(Ptr<IEntityDecorator> source, Ptr<IEntityDecorator> target) {
  // Comes first because it may have to build the board, and the logic used below is created along
  // with it.
  engine::Board& board = Board();
  return Get<GameSpinContextProvider>().CreateNew(*_logic, Game, source, target, board, Player, Events);
}

// Builds the board only if there is none. After a spin it returns the board of that spin; symbols
// placed since then show up only after SetBoard.
Board& SpinBench::Board() {
  if (!_board) SetBoard();
  return *_board;
}

Gains SpinBench::CellGains() {
  Gains gains;
  // Gives one number per cell, in the order of the board's cells.
  for (const Cell* const cell : Board().Cells()) gains.push_back(cell->Gains.CalculatedResult());
  return gains;
}

int SpinBench::CountOwned(const IEntityMetadata& type) const {
  int count = 0;
  // Compares type ids in the inventory, not on the board, and each match adds one.
  for (const BaseEntity& entity : Game->Inventory.GetAllEntities(false)) count += entity.TypeId() == type.Id;
  return count;
}

Ref<const IEntityGroupProvider> GroupOf(const std::vector<platform::Guid>& entityIds) {
  return Make<InlineEntityGroupProvider>(entityIds);
}

Ref<const IGameLogicAction> Does(Effect effect) {
  struct WrittenAction final : BaseSpinAction {
    Effect Run;
    bool TryExecuteInternal(IGameSpinContext& context) const override {
      Run(context);
      // Reports the action as executed, whatever the effect did.
      return true;
    }
  };
  const auto action = Make<WrittenAction>();
  action->Run = std::move(effect);
  return action;
}

Ref<const BaseSpinActionContainer> DoesAll(std::vector<Ref<const IGameLogicAction>> actions) {
  const auto container = Make<BaseSpinActionContainer>();
  container->SubActions = std::move(actions);
  return container;
}

// Wraps an action as a component for one phase, ready to be passed to Place, Equip or a Define
// call.
SpinBench::Component In(ComponentLifecycleType phase, Ref<const IGameLogicAction> action) {
  const auto component = Make<LifecycleActionComponent>();
  component->Type = phase;
  component->ToPerform = std::move(action);
  return component;
}

}  // namespace engine
