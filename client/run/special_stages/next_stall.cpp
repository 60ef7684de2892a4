/*
 * Searches a world's stages in order for the next one whose end event is a shop.
 */
#include "client/run/special_stages/next_stall.h"

#include "engine/config/worlds/stage.h"
#include "engine/config/worlds/stage_events.h"
#include "engine/config/worlds/world.h"

namespace client {

// With 10 stages to complete, index 8 is the last one examined, so a start at 9 or later finds
// nothing.
std::optional<std::int32_t> NextStall(const engine::WorldMetadata& world, std::int32_t stageIndex) {
  // The run ends with the world's last stage.
  for (; stageIndex + 1 < world.TargetStagesToComplete; ++stageIndex) {
    const auto stage = world.StageAt(stageIndex);
    if (stage && platform::Is<engine::InGameShopStageEndEventMetadata>(stage->EndEvent)) return stageIndex;
  }
  return std::nullopt;
}

}  // namespace client
