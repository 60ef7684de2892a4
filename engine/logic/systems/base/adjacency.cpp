/*
 * Decides whether an effect may act on a target that is not next to its source, from an option in
 * the content and a flag on the holder.
 */
#include "engine/logic/systems/base/adjacency.h"

#include "engine/config/entities/symbol_metadata.h"
#include "engine/model/board/entity_decorator.h"
#include "platform/core/description.h"

namespace engine {

using platform::Ptr;

bool BaseAdjacencyOptionalComponent::IsAdjacencyRequired(const IEntityDecorator& holder) const {
  return RequiresAdjacency && !holder.AdjacencyRequirementRemoved;
}

// Neighbours pass whatever the options say. The context must have a source, which is also the
// holder whose flag counts.
bool BaseAdjacencyOptionalComponent::Reaches(const IGameSpinContext& context) const {
  return context.Source()->IsAdjacentTo(context.Target()) || !IsAdjacencyRequired(*context.Source());
}

// The option is on by default, so content that is not a symbol must turn it off explicitly.
void BaseAdjacencyOptionalComponent::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                         Ptr<const Object> source) const {
  assert.IsTrue(!RequiresAdjacency || platform::Is<SymbolEntityMetadata>(source),
                "RequiresAdjacency can be turned on only on symbols", nullptr);
}

void BaseAdjacencyOptionalComponent::Describe(platform::Description<BaseAdjacencyOptionalComponent>& type) {
  type.Base<IGameComponent>().Member<&BaseAdjacencyOptionalComponent::RequiresAdjacency>("RequiresAdjacency");
}

}  // namespace engine
