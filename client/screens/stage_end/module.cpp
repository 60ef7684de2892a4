/*
 * Registers the scene components of the page between two stages: the map, its stops and the
 * celebration above them.
 */
#include "client/utils/module.h"

#include "client/screens/stage_end/map_item.h"
#include "client/screens/stage_end/stage_clear_celebration.h"
#include "client/screens/stage_end/stage_end_map.h"
#include "platform/scene/component_type.h"

namespace client {

extern const Module ScreensStageEndModule = {
    .RegisterTypes{
        [] { platform::RegisterComponents<StageEndMapSceneController, StageEndMapItem, StageClearCelebration>(); }},
};

}  // namespace client
