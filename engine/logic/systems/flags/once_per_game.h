// Notes that the run has had an entity that it gets only once; pickers and merges then leave it out.
#pragma once

#include "engine/logic/spin/entity_factory.h"
#include "engine/logic/systems/base/game_system.h"

namespace engine {

class OncePerGameSystem final : public BaseGameSystem<OnePerGameComponent, IActivateOnCreated> {
  void TryActivateOnCreated(IGameSpinContext& context, const OnePerGameComponent&) override;
};

}  // namespace engine
