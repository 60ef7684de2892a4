// Records that the run has had an entity which it may have only once. Pickers and merges then leave it out.
#pragma once

#include "engine/logic/spin/entity_factory.h"
#include "engine/logic/systems/base/game_system.h"

namespace engine {

class OncePerGameSystem final : public BaseGameSystem<OnePerGameComponent, IActivateOnCreated> {
  void TryActivateOnCreated(IGameSpinContext& context, const OnePerGameComponent&) override;
};

}  // namespace engine
