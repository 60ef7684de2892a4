#include "engine/module.h"

#include "engine/config/game_metadata_controller.h"
#include "engine/config/lockers/entity_unlocks.h"
#include "engine/foundations/random_provider.h"
#include "engine/foundations/time_utils.h"
#include "engine/logic/difficulty/dynamic_difficulty_service.h"
#include "engine/logic/difficulty/spin_container_pool.h"
#include "engine/logic/difficulty/stage_memory.h"
#include "platform/container/container.h"
#include "platform/core/description.h"

namespace engine {

void RegisterDifficultyTypes() {}

void RegisterDifficultyServices(platform::Container& container) {
  container.Register<DynamicDifficultyServiceV2>();
  container.Register<IDynamicDifficultyService, DynamicDifficultyServiceV2>();
  container.Register<LightWeightSpinContainerPool>();
  container.Register<StageMemory>();
}

}  // namespace engine
