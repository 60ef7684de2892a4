#include "engine/module.h"

#include "engine/config/game_metadata_controller.h"
#include "engine/contracts/notifications.h"
#include "engine/foundations/debug.h"
#include "engine/logic/systems/flags/double_sided_spinner.h"
#include "engine/logic/systems/flags/once_per_game.h"
#include "engine/logic/systems/flags/remove_adjacency_requirement.h"
#include "engine/logic/systems/injections/inject_multiplier.h"
#include "engine/logic/systems/multiply/additive.h"
#include "engine/logic/systems/multiply/multiply_all_adjacent_cells.h"
#include "engine/logic/systems/multiply/multiply_other.h"
#include "engine/logic/systems/multiply/set_multipliers_scalar.h"
#include "engine/logic/systems/root/destroy_other.h"
#include "engine/logic/systems/root/for_every_symbol.h"
#include "engine/logic/systems/root/key.h"
#include "engine/logic/systems/root/lifecycle_action.h"
#include "engine/logic/systems/root/on_destroy.h"
#include "engine/logic/systems/root/pick_adjacent_symbols.h"
#include "engine/logic/systems/unique/dice.h"
#include "engine/logic/systems/unique/empty_cells.h"
#include "engine/logic/systems/unique/hand_of_god.h"
#include "engine/logic/systems/unique/increase_luck.h"
#include "engine/logic/systems/unique/loot_goblin.h"
#include "engine/logic/systems/unique/series_multiplier.h"
#include "engine/logic/systems/unique/spinner.h"
#include "engine/logic/systems/unique/wild_symbol_worth.h"
#include "platform/container.h"
#include "platform/description.h"

namespace engine {

namespace {

// A system brings its component along.
template <class System>
struct Mechanic {
  void RegisterType() const { platform::RegisterTypes<typename System::Component>(); }
  void RegisterService(platform::Container& container) const { container.Append<IComponentSystem, System>(); }
};

template <class Add>
void ListMechanics(Add add) {
  // Root: what any item may be scripted to do
  add(Mechanic<LifecycleActionSystem>());
  add(Mechanic<ForEverySymbolOnBoardSystem>());
  add(Mechanic<PickRandomAdjacentSymbolsSystem>());
  add(Mechanic<OnDestroySystem>());
  add(Mechanic<DestroyOtherSystem>());
  add(Mechanic<KeySystem>());

  // Board patterns

  // Time

  // Spawn

  // Multipliers and additives
  add(Mechanic<MultiplyAllAdjacentCellsSystem>());
  add(Mechanic<MultiplyOtherSystem>());
  add(Mechanic<SetMultipliersScalarSystem>());
  add(Mechanic<AddValueToAllAdjacentCellsSystem>());
  add(Mechanic<BoostAdditiveSystem>());

  // Counters

  // Flags
  add(Mechanic<OncePerGameSystem>());
  add(Mechanic<DoubleSidedSpinnerSystem>());
  add(Mechanic<RemoveAdjacencyRequirementSystem>());

  // Merge

  // Listeners

  // Injections
  add(Mechanic<InjectAdjacentMultiplierToTypeSystem>());
  add(Mechanic<InjectRowMultiplierToTypeSystem>());

  // Unique items
  add(Mechanic<SpinnerSystem>());
  add(Mechanic<SpinnerMagnetSystem>());
  add(Mechanic<DiceSystem>());
  add(Mechanic<RiggedDiceSystem>());
  add(Mechanic<MultiplierDiceSystem>());
  add(Mechanic<HandOfGodSystem>());
  add(Mechanic<MagicEightBallSystem>());
  add(Mechanic<SolvedSudokuSystem>());
  add(Mechanic<SeriesMultiplierSystem>());
  add(Mechanic<IncreaseLuckSystem>());
  add(Mechanic<WildSymbolWorthSystem>());
  add(Mechanic<AddWildSymbolSystem>());
  add(Mechanic<LootGoblinSystem>());
}

}  // namespace

void RegisterSystemTypes() {
  ListMechanics([](auto mechanic) { mechanic.RegisterType(); });
}

void RegisterSystemServices(platform::Container& container) {
  ListMechanics([&](auto mechanic) { mechanic.RegisterService(container); });
}

}  // namespace engine
