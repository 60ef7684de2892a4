/*
 * Describes both placement components by name and base type, with no fields, since the board
 * generator only asks whether a symbol has them.
 */
#include "engine/logic/spin/generation/placement_components.h"

#include "platform/core/description.h"

namespace engine {

void AlwaysOnBoardComponent::Describe(platform::Description<AlwaysOnBoardComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.AlwaysOnBoardComponent", "Varnhold.GameLogic").Base<IGameComponent>();
}

void AlwaysInCenterComponent::Describe(platform::Description<AlwaysInCenterComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.AlwaysInCenterComponent", "Varnhold.GameLogic")
      .Base<IGameComponent>();
}

}  // namespace engine
