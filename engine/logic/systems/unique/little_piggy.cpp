#include "engine/logic/systems/unique/little_piggy.h"

#include <fmt/format.h>

#include "engine/logic/spin/game_logic.h"
#include "engine/model/board/entity_decorator.h"
#include "engine/model/primitives/vector2.h"
#include "platform/core/description.h"

namespace engine {

using platform::Ptr;

void LittlePiggySystem::TryActivateOnPostSpin(IGameSpinContext& context, const LittlePiggyComponent& component) {
  const std::int32_t portion = component.AmountPerActivation->Get(context);
  if (portion <= 0) {
    throw platform::Exception(
        fmt::format("AmountPerActivation on little piggy set to {}, this will cause an endless while loop.", portion));
  }

  IGameLogicController& logic = context.Logic();
  IEntityDecorator& piggy = *context.Source();
  const BaseEntity& savings = piggy.WrappedEntity();
  for (int spent = 0; savings.Counter() >= portion; ++spent) {
    // The limit exists because each portion creates a symbol, and simulated spins do this too. The rest is paid in
    // later spins.
    constexpr int MaxPortionsOfASpin = 100;
    if (spent == MaxPortionsOfASpin) throw platform::Exception("A piggy has saved more than one spin can pay out");
    const std::int32_t before = savings.Counter();
    logic.AddToEntityCounter(context.CreateNewContext(piggy, piggy), -portion, /*ignoreSpinInvestment=*/false);
    // If the item was transformed in this spin, its counter doesn't change, and it cannot pay any more.
    if (savings.Counter() >= before) return;

    const Ptr<IEntityDecorator> created =
        logic.CreateEntity(context, component.CreatedEntity->Get(context), std::nullopt);
    if (!created) return;
    // On a full board the new entity has no cell, so the item's own cell gets the coins.
    const Ptr<IBoardContainer> cell = created->Container ? created->Container : piggy.Container;
    const std::int32_t gain = component.ManaPerCounter->Get(context) * std::max(1, created->WrappedEntity().Counter());
    if (cell) logic.AddValueGain(context.CreateNewContext(created, created), *cell, gain, /*logInHistory=*/true);

    if (savings.Counter() == 0) logic.Destroy(context, piggy);
    // The new entity may have raised the counter again, so the loop would not end.
    if (savings.Counter() >= before) return;
  }
}

void LittlePiggyComponent::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object> source) const {
  assert.IsTrue(AmountPerActivation && ManaPerCounter && CreatedEntity, "", nullptr);
  assert.AssertIntegrity(ManaPerCounter, source, false);
  assert.AssertIntegrity(CreatedEntity, source, false);
  assert.AssertIntegrity(AmountPerActivation, source, false);
}

void LittlePiggyComponent::Describe(platform::Description<LittlePiggyComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.Unique.LittlePiggyComponent", "Varnhold.GameLogic")
      .Base<IGameComponent>()
      .Member<&LittlePiggyComponent::AmountPerActivation>("AmountPerActivation")
      .Member<&LittlePiggyComponent::ManaPerCounter>("ManaPerCounter")
      .Member<&LittlePiggyComponent::CreatedEntity>("CreatedEntity");
}

}  // namespace engine
