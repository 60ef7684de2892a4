/*
 * Unpacks a wrapper into the run when it is activated and takes its contents out again when it is
 * deactivated. The base handler decides when that happens; the hooks here only pass the inner
 * modifiers, one by one and in list order, to the run's ActiveModifiers, where each then counts as
 * a modifier of its own.
 */
#include "engine/logic/modifiers/temporal_stage.h"

#include "platform/core/description.h"

namespace engine {

using platform::Description;
using platform::Object;
using platform::Ptr;

void TemporalStageGameModifier::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                    Ptr<const Object> source) const {
  // With an empty list both hooks would loop over nothing, and the wrapper would have no effect.
  assert.IsFalse(Modifiers.empty(), "Modifiers must have at least one modifier", source);
  assert.AssertIntegrity(Modifiers, source, false);
}

void TemporalStageGameModifier::Describe(Description<TemporalStageGameModifier>& type) {
  type.Named("Varnhold.GameLogic.Logic.Modifiers.TemporalStageGameModifier", "Varnhold.GameLogic")
      .Base<IGameModifier>()
      .Member<&TemporalStageGameModifier::Modifiers>("Modifiers");
}

void TemporalStageGameModifierHandler::ActivateModifierInternal(const IGameContext& context,
                                                                const TemporalStageGameModifier& modifier) {
  // The wrapper's list is read again on deactivation, so an inner modifier dropped from it in
  // between would stay in the run.
  for (const auto& inner : modifier.Modifiers) context.Game()->ActiveModifiers.RegisterModifier(context, inner);
}

void TemporalStageGameModifierHandler::DeactivateModifierInternal(const IGameContext& context,
                                                                  const TemporalStageGameModifier& modifier) {
  GameModifiers& active = context.Game()->ActiveModifiers;
  for (const auto& inner : modifier.Modifiers) {
    // A wrapper that joined in the middle of a stage has not registered its modifiers, so there is nothing to undo.
    if (active.IsActive(*inner)) active.UnRegisterModifier(context, *inner);
  }
}

}  // namespace engine
