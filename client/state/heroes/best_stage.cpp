#include "client/state/heroes/best_stage.h"

#include <algorithm>

#include "client/integration/mirrors/player_data.h"
#include "engine/dto/progress_dto.h"

namespace client {

bool IsNewBestStage(const PlayerDataController& player, std::int64_t stageNumber) {
  const auto& heroes = player.Progress().Value()->StatisticsTracker.HeroStatistics;
  // The statistics count the stages completed, and the run went on to the next.
  return std::ranges::all_of(heroes, [stageNumber](const auto& hero) {
    return hero.second.WorldStatisticsTracker.BestStageNumber + 1 < stageNumber;
  });
}

}  // namespace client
