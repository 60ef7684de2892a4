// The rules of a run: which services receive signals, in which order, and the folders that register services of their
// own.
#include "engine/module.h"

#include "engine/config/game_metadata_controller.h"
#include "engine/config/lockers/content_locker_handler.h"
#include "engine/config/lockers/entity_unlocks.h"
#include "engine/contracts/notifications.h"
#include "engine/foundations/random_provider.h"
#include "engine/foundations/signals.h"
#include "engine/foundations/time_utils.h"
#include "engine/logic/difficulty/dynamic_difficulty_service.h"
#include "engine/logic/economy/loot_goblin_service.h"
#include "engine/logic/modifiers/conditional_modifier.h"
#include "engine/logic/modifiers/set_variable.h"
#include "engine/logic/pickers/pick_flow.h"
#include "engine/logic/pickers/picker_factory.h"
#include "engine/logic/pickers/picker_luck.h"
#include "engine/logic/pickers/tokens.h"
#include "engine/logic/run/feature_unlocks.h"
#include "engine/logic/run/run_listeners.h"
#include "engine/logic/spin/entity_factory.h"
#include "engine/logic/spin/game_board_controller.h"
#include "engine/logic/systems/counter/counter_changed_listener.h"
#include "engine/logic/systems/counter/starting_counter.h"
#include "engine/logic/systems/listeners/board_listeners.h"
#include "engine/logic/systems/listeners/cell_multiplied_listener.h"
#include "engine/logic/systems/listeners/entity_created_listener.h"
#include "engine/logic/systems/listeners/reduce_stage_cost.h"
#include "engine/logic/systems/listeners/relic_counters.h"
#include "engine/logic/systems/listeners/stage_gifts.h"
#include "engine/logic/systems/listeners/transform_to_destroyed.h"
#include "engine/logic/systems/unique/symbol_collector.h"
#include "engine/logic/trials/spin_container_pool.h"

namespace engine {

namespace {

// Receivers get a signal in this order, which is part of the rules. The header of each receiver says which signals it
// receives.
void RegisterSignalReceivers(platform::Container& container, ContainerRole role) {
  // clang-format off

  // The player
  AppendReceivers<
      PlayerCooldownController,
      SpecialEventsOrchestrationService>(container);

  // Items
  AppendReceivers<
      AutoSymbolCollectorSystem,
      AddEntityPickerEveryStageCompletionSystem,
      AddTokensOnStageCompletedPaidListenerSystem,
      EntitiesMergedListenerSystem,
      EntityCreatedListenerSystem,
      EntityDestroyedListenerSystem,
      IncreaseCounterOnEntityDestroyedListenerSystem,
      IncreaseCounterOnEntityPickerSelectedListenerSystem,
      IncreaseCounterOnPickerSkippedListenerSystem,
      IncreaseCounterOnSpinEndedSystem,
      IncreaseCounterOnSymbolRemovedSystem,
      OnCellMultipliedListenerSystem,
      ReduceStageCostSystem,
      CounterChangedListenerSystem,
      TransformToDestroyedSymbolSystem,
      SetCounterOnRelicLevelUpSystem>(container);

  // Modifier handlers that receive signals before the run's services
  AppendReceivers<
      SetVariableModifierHandler,
      ConditionalGameModifierService>(container);

  // Unlocks. Simulated spins must not earn any, so only the main container has these services.
  if (role == ContainerRole::Main) {
    AppendReceivers<
        EntityUnlockedController,
        InGameFeaturesLockersController>(container);
  }

  // The run's services
  AppendReceivers<
      LootGoblinService,
      PickerLuckModifiersController,
      RerollPickerController,
      RemoveEntityController>(container);

  AppendModifierHandlers(container);

  // Difficulty
  AppendReceivers<
      LightWeightSpinContainerPool,
      DynamicDifficultyServiceV2>(container);

  // clang-format on
}

}  // namespace

void RegisterGameLogic(IGameContainer& container, ContainerRole role) {
  platform::Container& services = container.Container();
  RegisterSignalReceivers(services, role);
  RegisterConfigServices(services);
  RegisterSpinServices(services);
  RegisterPickerServices(services);
  RegisterEconomyServices(services);
  RegisterSystemServices(services);
  RegisterRunServices(services);
  RegisterTrialServices(services);
  RegisterDifficultyServices(services);
}

}  // namespace engine
