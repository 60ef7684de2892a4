/*
 * Rewards the player when a stage is completed. The first system puts a picker into the input
 * queue of the run if the number of completed stages is a multiple of the relic's interval; the
 * second adds tokens straight to the inventory. Both get their numbers from providers, evaluated
 * in a scratch context for the relic, and both rely on RelicListenerSystem to call them only when
 * there is a run.
 */
#include "engine/logic/systems/listeners/stage_gifts.h"

#include "engine/contracts/entity_picks.h"
#include "engine/contracts/scratch_context.h"
#include "engine/logic/pickers/pick_builders.h"
#include "engine/model/run/game.h"
#include "engine/model/run/input_states.h"
#include "platform/core/description.h"

namespace engine {

using platform::Ptr;

void AddEntityPickerEveryStageCompletionSystem::Hear(const StageCompletedSignal& signal, Relic& relic,
                                                     const Component& component) {
  const IGameContext& context = signal.Context;
  Game& game = *context.Game();
  const std::int64_t every = component.EveryStageAmount->Get(CreateScratchContext(context, relic));
  // The test for 0 must come first, because the remainder of a division by 0 is undefined. With an
  // interval of 3, a picker comes at 3, 6 and 9 completed stages, but not at 7.
  if (every == 0 || game.GameSessionData.StagesCompleted % every != 0) return;

  // The picker is built anew for each gift. Reading the metadata throws if it is absent, which the
  // setup check is there to rule out.
  const auto picker =
      EntityPickEventMetadataBuilderFactory::FromProxy(component.PickMetadata.value(), context).Build(context);
  // Not put first, so inputs that are already waiting keep their place ahead of the gift.
  game.InputQueue.AddNewInputState(
      context.Container().GetInstance<IEntityPickInputStateFactory>().Create(context, picker), /*isFirst=*/false);
}

void AddEntityPickerEveryStageCompletionComponent::AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                                                                       Ptr<const Object> source) const {
  BaseOutsideOfSpinComponent::AssertSetupValidity(assert, container, source);
  // The check takes a pointer, so an absent optional is passed as null.
  assert.AssertIntegrity(PickMetadata ? &*PickMetadata : nullptr, source, false);
  assert.AssertIntegrity(EveryStageAmount, source, false);
}

void AddEntityPickerEveryStageCompletionComponent::Describe(
    platform::Description<AddEntityPickerEveryStageCompletionComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.Listeners.AddEntityPickerEveryStageCompletionComponent",
             "Varnhold.GameLogic")
      .Base<BaseOutsideOfSpinComponent>()
      .Member<&AddEntityPickerEveryStageCompletionComponent::PickMetadata>("PickMetadata")
      .Member<&AddEntityPickerEveryStageCompletionComponent::EveryStageAmount>("EveryStageAmount");
}

void AddTokensOnStageCompletedPaidListenerSystem::Hear(const StageCompletedSignal& signal, Relic& relic,
                                                       const Component& component) {
  Game& game = *signal.Context.Game();
  // Takes the token count by reference, so that the addition lands in the inventory. The amount is
  // evaluated only if the feature is active.
  const auto give = [&](FeatureType feature, std::int32_t& tokens) {
    if (game.IsFeatureActive(feature)) {
      tokens += component.IncreaseAmount->Get(CreateScratchContext(signal.Context, relic));
    }
  };
  if (component.TokenType == TokenType::RemoveToken) {
    give(FeatureType::Remove, game.Inventory.RemoveTokens);
  } else if (component.TokenType == TokenType::RerollToken) {
    give(FeatureType::Reroll, game.Inventory.RerollTokens);
  } else {
    // An absent token type ends up here too, because an empty optional equals neither value.
    throw platform::ArgumentException("There is no such token", "TokenType");
  }
}

void AddTokensOnStageCompletedListenerComponent::AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                                                                     Ptr<const Object> source) const {
  BaseOutsideOfSpinComponent::AssertSetupValidity(assert, container, source);
  assert.IsNotNull(TokenType, "", nullptr);
  assert.AssertIntegrity(IncreaseAmount, source, false);
}

void AddTokensOnStageCompletedListenerComponent::Describe(
    platform::Description<AddTokensOnStageCompletedListenerComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.Listeners.AddTokensOnStageCompletedListenerComponent",
             "Varnhold.GameLogic")
      .Base<BaseOutsideOfSpinComponent>()
      .Member<&AddTokensOnStageCompletedListenerComponent::TokenType>("TokenType")
      .Member<&AddTokensOnStageCompletedListenerComponent::IncreaseAmount>("IncreaseAmount");
}

}  // namespace engine
