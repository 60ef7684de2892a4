/*
 * The goblin's counter is set from the game configuration when it is created and lowered by one at
 * each activation. Once it is no longer above 0, the rewards stored in the game are given to the
 * player, announced and recorded as an event, and the goblin is destroyed.
 */
#include "engine/logic/systems/unique/loot_goblin.h"

#include "engine/config/game_config.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/run/loot_goblin_config.h"
#include "engine/contracts/notifications.h"
#include "engine/foundations/debug.h"
#include "engine/logic/spin/game_logic.h"
#include "engine/logic/systems/base/component_events.h"
#include "engine/model/board/entity_decorator.h"
#include "engine/model/notifications/run.h"
#include "engine/model/run/game.h"
#include "platform/core/description.h"

namespace engine {

void LootGoblinComponent::Describe(platform::Description<LootGoblinComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.Unique.LootGoblinComponent", "Varnhold.GameLogic")
      .Base<IGameComponent>();
}

void LootGoblinSystem::TryActivateOnCreated(IGameSpinContext& context, const LootGoblinComponent&) {
  // The start value comes from the shared configuration, because the component has no fields of
  // its own.
  context.Source()->WrappedEntity().SetCounter(
      _content.GameConfig().LootGoblinConfig->InitialCounterAmount->Get(context));
}

void LootGoblinSystem::TryActivateOnSelf(IGameSpinContext& context, const LootGoblinComponent& component) {
  IEntityDecorator& goblin = *context.Source();
  // From a counter of 3, two activations leave 2 and 1 and return below; the third reaches 0 and
  // pays.
  context.Logic().AddToEntityCounter(context, -1, /*ignoreSpinInvestment=*/false);
  if (goblin.WrappedEntity().Counter() > 0) return;

  std::optional<InGameLootGoblinData>& loot = context.Game()->LootGoblinData;
  if (!loot) {
    loot = {{}, goblin.TypeId(), goblin.InstanceId()};
    // The copies of a run on which spins are simulated never have this data, and need no rewards. Drawing some would
    // change all later draws of the spin.
    if (context.Logic().WritesEvents()) {
      _debug.Log("LootGoblinSystem: LootGoblinData is  null, init it on the spot", DebugMessageType::Error);
      loot->Rewards = _content.GameConfig().LootGoblinConfig->CapturingReward->CreateConcreteRewards(context);
    }
  }
  // The copy keeps payment, notification and event on the same rewards, even if the game's data
  // changes in between. In a simulated spin that had no data it is empty, and the steps below
  // still run.
  const ConcreteRewards rewards = loot->Rewards;
  _rewardLogicController.GiveRewardsToPlayer(context, rewards, /*shouldMultiply=*/true);
  _notifications.Add(platform::Make<LootGoblinCaughtNotification>(rewards));
  RegisterComplexComponentEvent(context, component, LootGoblinComponent::ComplexEventData{rewards});
  context.Logic().Destroy(context, goblin);
}

}  // namespace engine
