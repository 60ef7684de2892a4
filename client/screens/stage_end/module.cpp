#include "client/screens/stage_end/module.h"

#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/run/special_stages/foes.h"
#include "client/run/special_stages/special_stage_context.h"
#include "client/run/stage/wayside_chests.h"
#include "client/screens/stage_end/map_item.h"
#include "client/screens/stage_end/new_level.h"
#include "client/screens/stage_end/stage_clear_celebration.h"
#include "client/screens/stage_end/stage_end_map.h"
#include "client/state/shop/currency_uses.h"
#include "platform/container/scope.h"
#include "platform/scene/component_type.h"

namespace client {

void RegisterStageEndScreens() {
  platform::RegisterComponents<StageEndMapSceneController, StageEndMapItem, StageClearCelebration, NewLevel>();
}

void InstallStageEndScreens(platform::Scope& run) { run.Register<StageEndMapItemModel::Needs>(); }

}  // namespace client
