/*
 * Keeps sums in the run's parameters, keyed by the id of an entity or a group, that modifiers
 * raise on joining and lower on leaving. Modifiers with the same id share one sum, since each adds
 * to it instead of overwriting it: 2 and then 3 give 5. The setup check covers what the handlers
 * rely on, a provider to ask and an id that content knows.
 */
#include "engine/logic/modifiers/set_variable.h"

#include <fmt/format.h>

#include "engine/config/game_metadata_controller.h"
#include "platform/core/description.h"

namespace engine {

void SetVariableModifierHandler::OnModifierAdded(const IGameContext& context, const SetVariableModifier& modifier) {
  const float value = modifier.ValueProvider->Get(context);
  context.Game()->Parameters.ModifierDefinedVariables[modifier.VariableModiferId] += value;
}

void SetVariableModifierHandler::OnModifierRemoved(const IGameContext& context, const SetVariableModifier& modifier) {
  const float value = modifier.ValueProvider->Get(context);
  float* const variable = context.Game()->Parameters.ModifierDefinedVariables.Find(modifier.VariableModiferId);
  // A removal for an id without an entry stops here, before anything changes, instead of making an
  // entry with a negative value.
  if (!variable) throw platform::Exception("The run has no variable " + modifier.VariableModiferId.ToString());
  *variable -= value;
}

void SetVariableModifier::AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                                              platform::Ptr<const Object> source) const {
  assert.IsNotNull(ValueProvider,
                   fmt::format("[SetVariableModifier]  modifier with Id {}: ValueProvider is null", Id.ToString()),
                   source);
  assert.AssertIntegrity(ValueProvider, source, false);
  const auto& content = container.GetInstance<GameMetadataController>();
  // One hit is enough, as the id may name either kind; groups are searched only if no entity has
  // it.
  assert.IsTrue(content.GetAnyEntityById(VariableModiferId) || content.GetEntityGroupById(VariableModiferId),
                fmt::format("[SetVariableModifier] modifier with Id {}: can't find entity or group with id {}",
                            Id.ToString(), VariableModiferId.ToString()),
                source);
}

void SetVariableModifier::Describe(platform::Description<SetVariableModifier>& type) {
  type.Named("Varnhold.GameLogic.Logic.Modifiers.SetVariableModifier", "Varnhold.GameLogic")
      .Base<IGameModifier>()
      .Member<&SetVariableModifier::VariableModiferId>("VariableModiferId")
      .Member<&SetVariableModifier::ValueProvider>("ValueProvider");
}

}  // namespace engine
