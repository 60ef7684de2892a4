/*
 * Splits the potion's use into two callbacks: its turn only asks for the destruction, and the
 * destruction runs the action. Whatever destroys the potion, the effect thus goes through the same
 * place.
 */
#include "engine/logic/systems/spawn/potion.h"

#include "engine/logic/nodes/actions/action.h"
#include "engine/logic/spin/game_logic.h"
#include "engine/model/enumerations/run_types.h"
#include "platform/core/description.h"

namespace engine {

using platform::Ptr;

void PerformCustomActionPotionSystem::TryActivateOnSelf(IGameSpinContext& context,
                                                        const PerformCustomActionPotionComponent&) {
  // The action must not be run here as well, because this call already leads to
  // TryActivateOnDestroy and the effect would happen twice.
  context.Logic().Destroy(context, context.Source());
}

void PerformCustomActionPotionSystem::TryActivateOnDestroy(IGameSpinContext& context,
                                                           const PerformCustomActionPotionComponent& component) {
  // The context is that of the destruction, so its source is the potion only if the potion
  // destroyed itself.
  if (component.ToPerform) component.ToPerform->TryExecute(context, SourceType::Unknown);
}

void PerformCustomActionPotionComponent::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                             Ptr<const Object> source) const {
  assert.AssertIntegrity(ToPerform, source, false);
}

void PerformCustomActionPotionComponent::Describe(platform::Description<PerformCustomActionPotionComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.Potions.PerformCustomActionPotionComponent", "Varnhold.GameLogic")
      .Base<IGameComponent>()
      .Member<&PerformCustomActionPotionComponent::ToPerform>("ToPerform");
}

}  // namespace engine
