// Registers all item mechanics, folder by folder. The order here has no effect: an entity's components run in the order
// of its content. Systems that receive signals are listed again in engine/logic/module.cpp, in the order in which they
// receive them.
#include "engine/module.h"

#include "engine/config/game_metadata_controller.h"
#include "engine/config/lockers/content_locker_handler.h"
#include "engine/contracts/entity_picks.h"
#include "engine/contracts/notifications.h"
#include "engine/foundations/debug.h"
#include "engine/foundations/random_provider.h"
#include "engine/logic/spin/game_board_controller.h"
#include "engine/logic/systems/board_patterns/every_cell.h"
#include "engine/logic/systems/board_patterns/outward_rays.h"
#include "engine/logic/systems/board_patterns/random_cells.h"
#include "engine/logic/systems/board_patterns/random_line.h"
#include "engine/logic/systems/board_patterns/ranked_cells.h"
#include "engine/logic/systems/counter/adjacent_counter.h"
#include "engine/logic/systems/counter/counter_changed_listener.h"
#include "engine/logic/systems/counter/starting_counter.h"
#include "engine/logic/systems/flags/once_per_game.h"
#include "engine/logic/systems/flags/remove_adjacency_requirement.h"
#include "engine/logic/systems/injections/inject_multiplier.h"
#include "engine/logic/systems/listeners/board_listeners.h"
#include "engine/logic/systems/listeners/cell_multiplied_listener.h"
#include "engine/logic/systems/listeners/entity_created_listener.h"
#include "engine/logic/systems/listeners/reduce_stage_cost.h"
#include "engine/logic/systems/listeners/relic_counters.h"
#include "engine/logic/systems/listeners/stage_gifts.h"
#include "engine/logic/systems/listeners/transform_to_destroyed.h"
#include "engine/logic/systems/merge/merge.h"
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
#include "engine/logic/systems/spawn/chance_to_spawn.h"
#include "engine/logic/systems/spawn/destroy_and_create_other.h"
#include "engine/logic/systems/spawn/potion.h"
#include "engine/logic/systems/spawn/spawn_on_destroy.h"
#include "engine/logic/systems/time/destroy_in_spins.h"
#include "engine/logic/systems/time/give_mana_every_spins.h"
#include "engine/logic/systems/time/perform_actions_every_spins.h"
#include "engine/logic/systems/unique/add_entity_pickers.h"
#include "engine/logic/systems/unique/boost_from_inventory.h"
#include "engine/logic/systems/unique/copy_from_inventory.h"
#include "engine/logic/systems/unique/dice.h"
#include "engine/logic/systems/unique/empty_cells.h"
#include "engine/logic/systems/unique/hand_of_god.h"
#include "engine/logic/systems/unique/increase_luck.h"
#include "engine/logic/systems/unique/little_piggy.h"
#include "engine/logic/systems/unique/loot_goblin.h"
#include "engine/logic/systems/unique/meta_resource_reward.h"
#include "engine/logic/systems/unique/series_multiplier.h"
#include "engine/logic/systems/unique/spinner.h"
#include "engine/logic/systems/unique/symbol_collector.h"
#include "engine/logic/systems/unique/thief.h"
#include "engine/logic/systems/unique/wild_symbol_worth.h"
#include "platform/container/container.h"
#include "platform/core/description.h"

namespace engine {

namespace {

// Registers a system together with its component.
template <class System>
struct Mechanic {
  void RegisterType() const { platform::RegisterTypes<typename System::Component>(); }
  void RegisterService(platform::Container& container) const { container.Append<IComponentSystem, System>(); }
};

// A component without a system of its own, which other systems look for.
template <class Component>
struct Marker {
  void RegisterType() const { platform::RegisterTypes<Component>(); }
  void RegisterService(platform::Container&) const {}
};

template <class Add>
void ListMechanics(Add add) {
  // root/: general behaviours that any item can use
  add(Mechanic<LifecycleActionSystem>());
  add(Mechanic<ForEverySymbolOnBoardSystem>());
  add(Mechanic<PickRandomAdjacentSymbolsSystem>());
  add(Mechanic<OnDestroySystem>());
  add(Mechanic<DestroyOtherSystem>());
  add(Mechanic<KeySystem>());

  // board_patterns/: one action on many cells
  add(Mechanic<ForEveryCellOnBoardSystem>());
  add(Mechanic<ForEveryCellInRandomColumnSystem>());
  add(Mechanic<ForEveryCellInRandomRowSystem>());
  add(Mechanic<ForRandomCellsSystem>());
  add(Mechanic<ForRandomConditionalCellsSystem>());
  add(Mechanic<ForLeastRewardingCellsSystem>());
  add(Mechanic<DepthFirstOutwardPatternSystem>());

  // time/: effects once every few spins
  add(Mechanic<DestroyInSpinSystem>());
  add(Mechanic<DestroyAndSpawnInSpinSystem>());
  add(Mechanic<GiveManaEverySpinsSystem>());
  add(Mechanic<PerformActionEverySpinsAmountSystem>());

  // spawn/: items that create or replace symbols
  add(Mechanic<ChanceToSpawnSystem>());
  add(Mechanic<BoostSpawnChanceSystem>());
  add(Mechanic<SpawnOnDestroySystem>());
  add(Mechanic<DestroyAndCreateOtherSystem>());
  add(Mechanic<PerformCustomActionPotionSystem>());

  // merge/: a series becomes one symbol
  add(Mechanic<MergeSystem>());

  // multiply/: items that change what cells earn
  add(Mechanic<MultiplyAllAdjacentCellsSystem>());
  add(Mechanic<MultiplyOtherSystem>());
  add(Mechanic<SetMultipliersScalarSystem>());
  add(Mechanic<AddValueToAllAdjacentCellsSystem>());
  add(Mechanic<BoostAdditiveSystem>());

  // injections/: multipliers that an item gives to others
  add(Mechanic<InjectAdjacentMultiplierToTypeSystem>());
  add(Mechanic<InjectRowMultiplierToTypeSystem>());

  // counter/: items that set, change or react to counters
  add(Mechanic<StartWithCounterValueSystem>());
  add(Mechanic<SetCounterOnRelicLevelUpSystem>());
  add(Mechanic<ChangeAdjacentSymbolCounterSystem>());
  add(Mechanic<BuffChangeAdjacentCounterSystem>());
  add(Mechanic<CounterChangedListenerSystem>());

  // flags/: rules that apply while the item is there
  add(Mechanic<OncePerGameSystem>());
  add(Mechanic<RemoveAdjacencyRequirementSystem>());

  // listeners/: relics that react to events of the run
  add(Mechanic<AddEntityPickerEveryStageCompletionSystem>());
  add(Mechanic<AddTokensOnStageCompletedPaidListenerSystem>());
  add(Mechanic<ReduceStageCostSystem>());
  add(Mechanic<EntityCreatedListenerSystem>());
  add(Mechanic<IncreaseCounterOnEntityDestroyedListenerSystem>());
  add(Mechanic<IncreaseCounterOnEntityPickerSelectedListenerSystem>());
  add(Mechanic<IncreaseCounterOnPickerSkippedListenerSystem>());
  add(Mechanic<IncreaseCounterOnSpinEndedSystem>());
  add(Mechanic<IncreaseCounterOnSymbolRemovedSystem>());

  // listeners/: items that react to events on the board
  add(Mechanic<EntitiesMergedListenerSystem>());
  add(Mechanic<EntityDestroyedListenerSystem>());
  add(Mechanic<OnCellMultipliedListenerSystem>());
  add(Mechanic<TransformToDestroyedSymbolSystem>());

  // unique/: spinners and dice
  add(Mechanic<SpinnerSystem>());
  add(Mechanic<SpinnerMagnetSystem>());
  add(Mechanic<DoubleSidedSpinnerSystem>());
  add(Mechanic<DiceSystem>());
  add(Mechanic<RiggedDiceSystem>());
  add(Mechanic<MultiplierDiceSystem>());
  add(Mechanic<IncreaseLuckSystem>());

  // unique/: items that depend on the cells around them or on the whole board
  add(Mechanic<HandOfGodSystem>());
  add(Mechanic<MagicEightBallSystem>());
  add(Mechanic<SolvedSudokuSystem>());
  add(Mechanic<SeriesMultiplierSystem>());
  add(Mechanic<WildSymbolWorthSystem>());
  add(Mechanic<AddWildSymbolSystem>());

  // unique/: items that collect
  add(Mechanic<SymbolCollectorSystem>());
  add(Marker<WildSymbolCollectibleComponent>());
  add(Marker<CollectionCounterBoostComponent>());
  add(Mechanic<SymbolCollectorCollectBonusSystem>());
  add(Mechanic<AutoSymbolCollectorSystem>());
  add(Mechanic<ThiefSystem>());
  add(Mechanic<ThiefCollectBonusSystem>());
  add(Mechanic<LittlePiggySystem>());

  // unique/: rewards that the player keeps after the run
  add(Mechanic<MetaGameResourceRewardSystem>());
  add(Mechanic<LootGoblinSystem>());

  // unique/: items for the inventory and its pickers
  add(Mechanic<AddEntityPickersSystem>());
  add(Mechanic<BoostSymbolFromInventorySystem>());
  add(Mechanic<DuplicateSymbolFromInventorySystem>());
  add(Mechanic<ChangeNextSymbolPickerToInventorySymbolPickerSystem>());
}

}  // namespace

void RegisterSystemTypes() {
  ListMechanics([](auto mechanic) { mechanic.RegisterType(); });
}

void RegisterSystemServices(platform::Container& container) {
  ListMechanics([&](auto mechanic) { mechanic.RegisterService(container); });
}

}  // namespace engine
