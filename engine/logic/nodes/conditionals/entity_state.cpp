/*
 * Answers questions about the state of an activation's target, and in one case of its source. Some
 * conditions read the target's own record, others the entity that it wraps, and the two can differ
 * after a transformation within the spin. Nothing is changed here, so the conditions can be
 * combined in any order as far as the entities are concerned.
 */
#include "engine/logic/nodes/conditionals/entity_state.h"

#include "engine/config/entities/symbol_metadata.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/foundations/game_container.h"
#include "engine/model/board/entity_decorator.h"
#include "platform/core/description.h"

namespace engine {

using platform::Description;
using platform::Ptr;

bool IsOfTypeConditional::ExecuteInternal(IGameSpinContext& context) const {
  return Identifier->Contains(context, context.Target()->TypeId());
}

// The rarity comes from the provider and need not be the target's own. An empty set of types
// matches nothing.
bool IsOfRarityConditional::ExecuteInternal(IGameSpinContext& context) const {
  const std::optional<RarityType> rarity = ValueProvider->Get(context);
  return rarity && Types.Contains(*rarity);
}

// Decided by the kind of metadata that the target's record leads to, not by the class of the
// wrapped entity as in IsUpgradeableConditional.
bool IsSymbolConditional::ExecuteInternal(IGameSpinContext& context) const {
  return platform::Is<SymbolEntityMetadata>(context.Target()->FindMetadata());
}

// A cell counts as empty in two ways: there is no target at all, or the target carries the
// reserved empty id. The null test has to come first, because the id is read through the target.
bool IsEmptyCellCheck::ExecuteInternal(IGameSpinContext& context) const {
  return !context.Target() || context.Target()->InstanceId() == InstanceId::EmptyId;
}

// Three things lead to false before the metadata is asked: no target, an entity that is not a
// symbol, and a symbol that is upgraded already.
bool IsUpgradeableConditional::ExecuteInternal(IGameSpinContext& context) const {
  const auto symbol = context.Target() ? platform::As<const Symbol>(context.Target()->WrappedEntity()) : nullptr;
  if (!symbol || symbol->References.IsUpgraded()) return false;
  // Uses the symbol's id, because the target's record is out of date for a symbol that was transformed in this spin.
  const auto metadata = context.Container().GetInstance<GameMetadataController>().GetSymbolById(symbol->TypeId());
  // An id without metadata also counts as not upgradable.
  return metadata && metadata->IsUpgradable();
}

// Reads the mark on the wrapped entity that SetActivatedAction sets.
bool WasActivatedConditional::ExecuteInternal(IGameSpinContext& context) const {
  return context.Target()->WrappedEntity().WasActivated;
}

// Any state other than Regular counts. A missing source is accepted before its state is read.
bool IsBeingDestroyedConditional::ExecuteInternal(IGameSpinContext& context) const {
  return !context.Source() || context.Source()->State != SymbolStateType::Regular;
}

// ---- Checks

void IsOfTypeConditional::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object> source) const {
  assert.IsNotNull(Identifier, "", nullptr);
  assert.AssertIntegrity(Identifier, source, true);
}

void IsOfRarityConditional::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object>) const {
  assert.IsNotNull(ValueProvider, "", nullptr);
}

// ---- Descriptions

void IsOfTypeConditional::Describe(Description<IsOfTypeConditional>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.Conditionals.IsOfTypeConditional", "Varnhold.GameLogic")
      .Member<&IsOfTypeConditional::Identifier>("Identifier");
}

void IsOfRarityConditional::Describe(Description<IsOfRarityConditional>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.Conditionals.IsOfRarityConditional", "Varnhold.GameLogic")
      .Member<&IsOfRarityConditional::ValueProvider>("ValueProvider")
      .Member<&IsOfRarityConditional::Types>("Types");
}

void IsSymbolConditional::Describe(Description<IsSymbolConditional>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.Conditionals.IsSymbolConditional", "Varnhold.GameLogic");
}

void IsEmptyCellCheck::Describe(Description<IsEmptyCellCheck>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.Conditionals.IsEmptyCellCheck", "Varnhold.GameLogic");
}

void IsUpgradeableConditional::Describe(Description<IsUpgradeableConditional>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.Conditionals.IsUpgradeableConditional", "Varnhold.GameLogic");
}

void WasActivatedConditional::Describe(Description<WasActivatedConditional>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.Conditionals.WasActivatedConditional", "Varnhold.GameLogic");
}

void IsBeingDestroyedConditional::Describe(Description<IsBeingDestroyedConditional>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.Conditionals.IsBeingDestroyedConditional", "Varnhold.GameLogic");
}

}  // namespace engine
