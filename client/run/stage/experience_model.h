// The experience that a stage has given, and its multipliers.
#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "engine/dto/xp_details_dto.h"

namespace client {

struct ExperienceModel {
  std::int64_t FinalExperienceGiven = 0;
  std::int64_t BaseExperienceGiven = 0;
  std::optional<std::int64_t> BoosterMultiplier = {};
  std::optional<std::int64_t> ConsecutiveLoginMultiplier = {};
  std::optional<std::int64_t> HighestStageExperienceMultiplier = 1;  // a higher multiplier is a new record
  // The part that every player gets and the parts that relics add. Their sum is one multiplier.
  std::vector<platform::Ref<const engine::AdditiveXpDetailsDto>> AdditiveXpMultiplierDetailsDtos = {};
  std::vector<platform::Ref<const engine::MultiplicativeXpDetailsDTO>> MultiplicativeXpDetailsDtos = {};
};

}  // namespace client
