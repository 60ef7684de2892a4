/*
 * Marks the watched entities as double-sided in their spinner state, and multiplies nothing
 * itself.
 */
#include "engine/logic/systems/flags/double_sided_spinner.h"

#include "engine/logic/systems/unique/spinner.h"
#include "engine/model/entity/entity_decorator.h"
#include "platform/description.h"

namespace engine {

void DoubleSidedSpinnerSystem::PerformLogicOn(IGameSpinContext&, IEntityDecorator& entity,
                                              const DoubleSidedSpinnerComponent&) {
  // Creates the state if the spinner has none yet, so the mark doesn't depend on who comes first.
  // Several holders set the same flag and don't add up.
  entity.Components().GetOrCreateState<SpinnerComponent::SpinnerState>().IsDoubleSided = true;
}

void DoubleSidedSpinnerComponent::Describe(platform::Description<DoubleSidedSpinnerComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.Flags.DoubleSidedSpinnerComponent", "Varnhold.GameLogic")
      .Base<BaseOnAnyCreatedEntityComponent>();
}

}  // namespace engine
