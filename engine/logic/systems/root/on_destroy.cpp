/*
 * Reacts to the holder's destruction in a single step: check the condition, run the actions,
 * register the event. The same context is passed to all three, so conditions and actions see the
 * same source and target.
 */
#include "engine/logic/systems/root/on_destroy.h"

#include "engine/config/entities/symbol_metadata.h"
#include "engine/logic/systems/base/component_events.h"
#include "platform/core/description.h"

namespace engine {

using platform::Description;
using platform::Ptr;

void OnDestroySystem::TryActivateOnDestroy(IGameSpinContext& context, const OnDestroyComponent& component) {
  // An absent condition counts as met. One that isn't met stops the event as well as the actions.
  if (component.Conditionals && !component.Conditionals->Get(context)) return;
  // The result is ignored, so the event below is registered even if the actions fail.
  if (component.Actions) component.Actions->TryExecute(context, SourceType::Entity);
  RegisterComponentEvent(context, component, {context.Target()});
}

void OnDestroyComponent::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object> source) const {
  // The cast gives null for a source that isn't a symbol, and the check then passes.
  const auto symbol = platform::As<const SymbolEntityMetadata>(source);
  assert.IsFalse(symbol && symbol->RemovalType == SymbolRemovalType::Indestructible,
                 "Indestructible symbol should not have On Destroy Component", source);
  assert.AssertIntegrity(Actions, source, false);
  assert.AssertIntegrity(Conditionals, source, true);
}

void OnDestroyComponent::Describe(Description<OnDestroyComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.OnDestroyComponent", "Varnhold.GameLogic")
      .Base<IGameComponent>()
      .Member<&OnDestroyComponent::Conditionals>("Conditionals")
      .Member<&OnDestroyComponent::Actions>("Actions");
}

}  // namespace engine
