#include "engine/logic/systems/unique/thief.h"

#include "engine/logic/spin/game_logic.h"
#include "engine/logic/systems/base/component_events.h"
#include "engine/model/board/entity_decorator.h"
#include "platform/core/description.h"

namespace engine {

using platform::Ptr;

void ThiefSystem::TryActivateOnOther(IGameSpinContext& context, const ThiefComponent& component) {
  IEntityDecorator& thief = *context.Source();
  const IEntityDecorator& victim = *context.Target();
  if (victim.WrappedEntity().Counter() == 0 || !thief.IsAdjacentTo(victim)) return;
  if (!component.Targets->Contains(context, victim.TypeId())) return;

  RegisterComponentEvent(context, component, {victim});
  const std::int32_t loot = thief.Components().GetOrCreateState<ThiefComponent::ThiefState>().CounterIncreaseBonus + 1;
  context.Logic().AddToEntityCounter(context, -1, /*ignoreSpinInvestment=*/false);
  context.Logic().AddToEntityCounter(context.CreateNewContext(thief, thief), loot, /*ignoreSpinInvestment=*/false);
}

void ThiefSystem::TryActivateOnPostSpin(IGameSpinContext& context, const ThiefComponent& component) {
  const std::int32_t counter = context.Source()->WrappedEntity().Counter();
  if (counter == 0) return;
  const std::int32_t gain = counter * component.CurrencyPerCounter->Get(context);
  context.Logic().AddValueGain(context, gain, /*logInHistory=*/true);
}

void ThiefComponent::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object> source) const {
  assert.AssertIntegrity(CurrencyPerCounter, source, false);
  assert.AssertIntegrity(Targets, source, false);
}

void ThiefComponent::Describe(platform::Description<ThiefComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.Unique.ThiefComponent", "Varnhold.GameLogic")
      .Base<IGameComponent>()
      .Base<ICounterUp>()
      .Member<&ThiefComponent::Targets>("Targets")
      .Member<&ThiefComponent::CurrencyPerCounter>("CurrencyPerCounter");
}

void ThiefCollectBonusSystem::PerformLogicOn(IGameSpinContext& context, IEntityDecorator& entity,
                                             const Component& component) {
  auto& state = entity.Components().GetOrCreateState<ThiefComponent::ThiefState>();
  state.CounterIncreaseBonus += component.BonusAmount->Get(context);
}

void ThiefCollectBonusComponent::AssertMetadataInternal(IAssertTool& assert, Ptr<const IEntityMetadata> entity,
                                                        Ptr<const Object> source) const {
  assert.HasComponent<ThiefComponent>(entity, source);
}

void ThiefCollectBonusComponent::Describe(platform::Description<ThiefCollectBonusComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.Unique.ThiefCollectBonusComponent", "Varnhold.GameLogic")
      .Base<BaseOnAnyCreatedEntityComponent>()
      .Member<&ThiefCollectBonusComponent::BonusAmount>("BonusAmount");
}

}  // namespace engine
