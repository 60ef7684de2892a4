#include "client/screens/stage_end/module.h"

#include "client/screens/stage_end/map_item.h"
#include "client/screens/stage_end/stage_clear_celebration.h"
#include "client/screens/stage_end/stage_end_map.h"
#include "platform/scene/component_type.h"

namespace client {

void RegisterStageEndScreens() {
  platform::RegisterComponents<StageEndMapSceneController, StageEndMapItem, StageClearCelebration>();
}

}  // namespace client
