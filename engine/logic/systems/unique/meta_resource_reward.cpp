/*
 * The item's counter is set on creation and lowered by one after each spin. While it is above 0,
 * nothing else happens. Then the currency type and amount are read from the configured action,
 * added to the player's resources and recorded both in the run's totals and in an event, before
 * the item is destroyed.
 */
#include "engine/logic/systems/unique/meta_resource_reward.h"

#include "engine/logic/spin/game_logic.h"
#include "engine/logic/systems/base/component_events.h"
#include "engine/model/board/entity_decorator.h"
#include "engine/model/player/player.h"
#include "engine/model/run/game.h"
#include "platform/core/description.h"

namespace engine {

using platform::Ptr;

void MetaGameResourceRewardSystem::TryActivateOnCreated(IGameSpinContext& context, const Component& component) {
  context.Source()->WrappedEntity().SetCounter(component.StartingCounter->Get(context));
}

void MetaGameResourceRewardSystem::TryActivateOnPostSpin(IGameSpinContext& context, const Component& component) {
  // A starting counter of 2 gives 1 after the first spin, which returns below, and 0 after the
  // second, which pays.
  context.Logic().AddToEntityCounter(context, -1, /*ignoreSpinInvestment=*/false);
  if (context.Source()->WrappedEntity().Counter() > 0) return;

  // Type and amount are evaluated at payment, not on creation, so providers see the state of the
  // game at that time.
  const MetaGameResourceType type = component.AddCurrencyAction->CurrencyType->Get(context);
  const std::int32_t amount = component.AddCurrencyAction->AmountToAdd->Get(context);
  if (amount == 0) return;
  // The run's total for the type grows only if the player's resources accepted the amount.
  if (context.Player()->Resources.TryToAdd(type, amount)) context.Game()->MetaResourcesAwarded[type] += amount;
  RegisterComplexComponentEvent(context, component, Component::ComplexEventData{type, amount},
                                std::span<const SimpleVector2Int>());
  context.Logic().Destroy(context, context.Target());
}

void MetaGameResourceRewardComponent::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                          Ptr<const Object> source) const {
  // Both are dereferenced without a null check, the counter on creation and the action at payment.
  assert.AssertIntegrity(AddCurrencyAction, source, false);
  assert.AssertIntegrity(StartingCounter, source, false);
}

void MetaGameResourceRewardComponent::Describe(platform::Description<MetaGameResourceRewardComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.Unique.MetaGameResourceRewardComponent", "Varnhold.GameLogic")
      .Base<SharedPoolLimitedComponent>()
      .Member<&MetaGameResourceRewardComponent::AddCurrencyAction>("AddCurrencyAction")
      .Member<&MetaGameResourceRewardComponent::StartingCounter>("StartingCounter");
}

}  // namespace engine
