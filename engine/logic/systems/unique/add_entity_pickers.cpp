/*
 * Builds a picker from each configured description and queues it for the player when the item is
 * activated. The pickers are built at once from the activating context, then made into input
 * states by the injected factory. They join the back of the run's InputQueue in the order of
 * PickersData. One component event follows for the whole batch.
 */
#include "engine/logic/systems/unique/add_entity_pickers.h"

#include "engine/contracts/entity_picks.h"
#include "engine/logic/pickers/pick_builders.h"
#include "engine/logic/systems/base/component_events.h"
#include "engine/model/run/game.h"
#include "engine/model/run/input_states.h"
#include "platform/core/description.h"

namespace engine {

using platform::Ptr;

void AddEntityPickersSystem::ActivateManually(IGameSpinContext& context, const AddEntityPickersComponent& component) {
  for (const EntityPickMetadataEditorProxy& description : component.PickersData) {
    const auto picker = EntityPickEventMetadataBuilderFactory::FromProxy(description, context).Build(context);
    context.Game()->InputQueue.AddNewInputState(_pickers.Create(context, picker), /*isFirst=*/false);
  }
  RegisterComponentEvent(context, component);
}

void AddEntityPickersComponent::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                    Ptr<const Object> source) const {
  // An empty list is rejected too, as activation would then record an event without offering
  // anything.
  assert.IsNotNullOrEmpty(PickersData, "Cannot be null", source);
  assert.AssertIntegrity(PickersData, source, false);
}

void AddEntityPickersComponent::Describe(platform::Description<AddEntityPickersComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.Unique.AddEntityPickersComponent", "Varnhold.GameLogic")
      .Base<IGameComponent>()
      .Base<IManuallyActivatedComponent>()
      .Member<&AddEntityPickersComponent::PickersData>("PickersData");
}

}  // namespace engine
