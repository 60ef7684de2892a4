#include "engine/module.h"

#include "engine/config/game_metadata_controller.h"
#include "engine/config/lockers/entity_unlocks.h"
#include "engine/foundations/time_utils.h"
#include "engine/logic/trials/spin_container_pool.h"
#include "platform/container/container.h"

namespace engine {

void RegisterTrialServices(platform::Container& container) { container.Register<LightWeightSpinContainerPool>(); }

}  // namespace engine
