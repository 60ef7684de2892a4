/*
 * Ties a modifier to one action: the setup check covers that action, the description stores it,
 * and the handler executes it when the modifier is added.
 */
#include "engine/spare/immediate_modifier.h"

#include "engine/contracts/scratch_context.h"
#include "platform/core/description.h"

namespace engine {

using platform::Description;
using platform::Object;
using platform::Ptr;

void ImmediateGameModifier::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object> source) const {
  assert.AssertIntegrity(ToPerform, source, false);
}

void ImmediateGameModifier::Describe(Description<ImmediateGameModifier>& type) {
  type.Base<IGameModifier>().Member<&ImmediateGameModifier::ToPerform>("ToPerform");
}

// ToPerform must be set by now. The action gets a scratch context made from the given one.
void ImmediateGameModifierHandler::OnModifierAdded(const IGameContext& context, const ImmediateGameModifier& modifier) {
  modifier.ToPerform->TryExecute(CreateScratchContext(context), SourceType::Unknown);
}

}  // namespace engine
