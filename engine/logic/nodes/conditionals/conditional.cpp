/*
 * Joins conditions so that all of them must hold, and stops at the first that fails. A part that
 * is skipped takes no random draw, so reordering the parts can change the draws that follow.
 */
#include "engine/logic/nodes/conditionals/conditional.h"

#include "platform/core/description.h"

namespace engine {

using platform::Ptr;

bool BaseConditionalContainer::ExecuteInternal(IGameSpinContext& context) const {
  return std::ranges::all_of(SubConditionals, [&](const auto& part) { return part->Get(context); });
}

void BaseConditionalContainer::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                   Ptr<const Object> source) const {
  // An empty list would make the condition true for everything, as all_of holds for no elements.
  assert.IsNotNullOrEmpty(SubConditionals, "Sub conditionals null or empty.", source);
  assert.AssertIntegrity(SubConditionals, source, false);
}

void BaseConditionalContainer::Describe(platform::Description<BaseConditionalContainer>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.Conditionals.BaseConditionalContainer", "Varnhold.GameLogic")
      .Member<&BaseConditionalContainer::SubConditionals>("SubConditionals");
}

}  // namespace engine
