/*
 * Applies one action container through two entry points, one for the holder and one for another
 * entity. In both, an event is registered only if the action reports success. The path for others
 * also checks the type and holds the action's events back, so that the component's own event can
 * go in front of them.
 */
#include "engine/logic/systems/root/for_every_symbol.h"

#include "engine/logic/systems/base/component_events.h"
#include "engine/model/board/entity_decorator.h"
#include "platform/core/description.h"

namespace engine {

using platform::Description;
using platform::Ptr;

void ForEverySymbolOnBoardSystem::TryActivateOnSelf(IGameSpinContext& context,
                                                    const ForEverySymbolOnBoardComponent& component) {
  // The flag is tested first, so the action isn't even tried when RunOnSelf is off.
  if (component.RunOnSelf && component.ToPerform->TryExecute(context, SourceType::Unknown)) {
    RegisterComponentEvent(context, component);
  }
}

void ForEverySymbolOnBoardSystem::TryActivateOnOther(IGameSpinContext& context,
                                                     const ForEverySymbolOnBoardComponent& component) {
  if (component.Filter && !component.Filter->Contains(context, context.Target()->TypeId())) return;
  // Whether to register the component's event is known only after the action has run, yet that
  // event has to come first. So the action writes to a separate container, which is flushed after
  // the event.
  TemporaryEventContainer effects(context);
  if (!component.ToPerform->TryExecute(effects.CreateContext(), SourceType::Unknown)) return;
  RegisterComponentEvent(context, component, {context.Target()});
  effects.Flush();
}

void ForEverySymbolOnBoardComponent::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                         Ptr<const Object> source) const {
  // The action is required, because both paths dereference it without a check.
  assert.AssertIntegrity(ToPerform, source, false);
  assert.AssertIntegrity(Filter, source, true);
}

void ForEverySymbolOnBoardComponent::Describe(Description<ForEverySymbolOnBoardComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.ForEverySymbolOnBoardComponent", "Varnhold.GameLogic")
      .Base<IGameComponent>()
      .Member<&ForEverySymbolOnBoardComponent::RunOnSelf>("RunOnSelf")
      .Member<&ForEverySymbolOnBoardComponent::Filter>("Filter")
      .Member<&ForEverySymbolOnBoardComponent::ToPerform>("ToPerform");
}

}  // namespace engine
