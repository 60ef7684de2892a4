// Sums of the season's medals, which answers count only within the current milestone.
#pragma once

#include <cstdint>

#include "engine/dto/season_pass_dto.h"

namespace client {

// What completes the milestone; 0 for one that the season lacks.
inline std::int32_t GetFullMedalsCountForMilestoneIndex(const engine::SeasonPassDTO& season, std::int32_t index) {
  return index >= 0 && index < std::ssize(season.Milestones) ? season.Milestones[index].CurrencyTargetToComplete : 0;
}

// Of the milestones before that one.
inline std::int64_t GetFullMedalsCountUpToIndex(const engine::SeasonPassDTO& season, std::int32_t upToMilestoneIndex) {
  std::int64_t medals = 0;
  for (std::int32_t i = 0; i < upToMilestoneIndex; ++i) medals += GetFullMedalsCountForMilestoneIndex(season, i);
  return medals;
}

// All that the player has collected in the season.
inline std::int64_t GetFullMedalsCount(const engine::SeasonPassDTO& season) {
  return GetFullMedalsCountUpToIndex(season, season.CurrentMilestoneIndex) + season.CurrentSeasonPassCurrencyAmount;
}

}  // namespace client
