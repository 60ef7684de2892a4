/*
 * Registers the difficulty service under its own class, which offers the seed selection, and under
 * its interface, which offers the luck modifier. What its constructor needs is not registered
 * here.
 */
#include "engine/module.h"

#include "engine/config/game_metadata_controller.h"
#include "engine/config/lockers/entity_unlocks.h"
#include "engine/foundations/random_provider.h"
#include "engine/foundations/time_utils.h"
#include "engine/logic/difficulty/dynamic_difficulty_service.h"
#include "engine/logic/trials/spin_container_pool.h"
#include "platform/container/container.h"

namespace engine {

void RegisterDifficultyServices(platform::Container& container) {
  container.Register<DynamicDifficultyServiceV2>();
  container.Register<IDynamicDifficultyService, DynamicDifficultyServiceV2>();
}

}  // namespace engine
