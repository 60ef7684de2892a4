// A board that a test fills by hand, with symbols and relics of its own.
//
//   SpinBench bench({3, 1});
//   bench.Place({0, 0}, /*worth=*/1, Make<SomeComponent>());
//   EXPECT_EQ(bench.GainsOfSpins(3), Gains({1, 1, 6}));
//
// Symbols stay in their cells from spin to spin. Each warning or error in the log fails the test, unless the test takes
// it with TakeLog().
#pragma once

#include <map>

#include "engine/config/entities/relic_metadata.h"
#include "engine/config/entities/symbol_metadata.h"
#include "engine/logic/nodes/actions/action.h"
#include "engine/logic/spin/deal_game_logic.h"
#include "engine/model/board/board.h"
#include "engine/model/board/entity_decorator.h"
#include "engine/model/entity/entity_group.h"
#include "engine/model/primitives/constant_providers.h"
#include "tests/support/game_bench.h"

namespace engine {

using platform::Make;
using Gains = std::vector<std::int64_t>;

class SpinBench : public GameBench {
 public:
  using Component = platform::Ref<const IGameComponent>;
  using Components = EntityGameComponentController::ComponentList;

  explicit SpinBench(SimpleVector2Int size);
  ~SpinBench();

  // ---- Content. A record may be changed until the bench next needs content.
  SymbolEntityMetadata& DefineSymbol(std::int32_t worth, Components components = {});
  RelicEntityMetadata& DefineRelic(Components components = {});

  // ---- The run. These functions add items without running any phase, as if the run had always had them.
  Symbol& Place(SimpleVector2Int position, const SymbolEntityMetadata& type);
  Symbol& Place(SimpleVector2Int position, std::int32_t worth, Component component = nullptr);
  // Row by row, a letter for each cell: {"aa.", ".ba"}. Any letter without a type is an empty cell.
  void Place(const std::vector<std::string_view>& rows,
             const std::map<char, platform::Ptr<const SymbolEntityMetadata>>& types);
  // Adds a relic that the player owns at level 0.
  Relic& Equip(const RelicEntityMetadata& type);
  Relic& Equip(Component component);

  // ---- Spins
  std::int32_t Stake = 1;
  bool WritesEvents = true;
  // Evaluates a board, announces the end of the spin, and gives the total. `Events` are then those of this spin.
  std::int64_t Spin();
  Gains GainsOfSpins(int count);
  // A context for testing a single node. It sets the board if there is none, and evaluates nothing. For an empty cell,
  // the entity is absent.
  IGameSpinContext& ContextOf(platform::Ptr<IEntityDecorator> source, platform::Ptr<IEntityDecorator> target = nullptr);

  // ---- The board of the last spin; set, but not evaluated, before the first
  engine::Board& Board();
  platform::Ptr<IEntityDecorator> At(SimpleVector2Int position) { return Board()[position].Entity; }
  IEntityDecorator& InPlay(const BaseEntity& entity) { return *Board().TryGetEntityWithInstanceId(entity.InstanceId); }
  Gains CellGains();  // row by row
  int CountOwned(const IEntityMetadata& type) const;

  std::vector<std::string> TakeLog() { return std::exchange(Debug.Messages, {}); }

 private:
  void SetBoard();

  std::vector<std::pair<SimpleVector2Int, InstanceId>> _places;
  bool _isLoaded = true;
  std::optional<GameContext> _request;
  std::optional<engine::Board> _board;
  std::optional<DealGameLogicController> _logic;
};

platform::Ref<const IEntityGroupProvider> GroupOf(const std::vector<platform::Guid>& entityIds);

// An action whose code a test writes in place. It always reports that it has acted.
using Effect = std::function<void(IGameSpinContext&)>;
platform::Ref<const IGameLogicAction> Does(Effect effect);
platform::Ref<const BaseSpinActionContainer> DoesAll(std::vector<platform::Ref<const IGameLogicAction>> actions);
// A component that runs the action in that phase.
SpinBench::Component In(ComponentLifecycleType phase, platform::Ref<const IGameLogicAction> action);
inline SpinBench::Component In(ComponentLifecycleType phase, Effect effect) {
  return In(phase, Does(std::move(effect)));
}

}  // namespace engine
