// Adds up the season's medals, because the engine's answers contain only those since the last milestone.
#pragma once

#include <cstdint>

#include "engine/dto/season_pass_dto.h"

namespace client {

// The medals that complete this milestone. 0 if the season has no such milestone.
inline std::int32_t GetFullMedalsCountForMilestoneIndex(const engine::SeasonPassDTO& season, std::int32_t index) {
  return index >= 0 && index < std::ssize(season.Milestones) ? season.Milestones[index].CurrencyTargetToComplete : 0;
}

// The medals of all milestones before this one.
inline std::int64_t GetFullMedalsCountUpToIndex(const engine::SeasonPassDTO& season, std::int32_t upToMilestoneIndex) {
  std::int64_t medals = 0;
  for (std::int32_t i = 0; i < upToMilestoneIndex; ++i) medals += GetFullMedalsCountForMilestoneIndex(season, i);
  return medals;
}

// All medals that the player has got in the season.
inline std::int64_t GetFullMedalsCount(const engine::SeasonPassDTO& season) {
  return GetFullMedalsCountUpToIndex(season, season.CurrentMilestoneIndex) + season.CurrentSeasonPassCurrencyAmount;
}

}  // namespace client
