// The counters of a run, and its active features.
#pragma once

#include <cstdint>

#include "engine/foundations/past.h"
#include "engine/model/enumerations/run_types.h"
#include "platform/core/described.h"
#include "platform/core/enumeration_map.h"
#include "platform/core/guid.h"
#include "platform/core/ordered_map.h"

namespace engine {

struct GameFeatures {
  platform::EnumerationMap<FeatureType, bool> ToggleStates{true};

  static void Describe(platform::Description<GameFeatures>& type);
};

// Coins earned in the run, by the ids of groups and entities in content.
struct GameStatisticsTracker {
  platform::OrderedMap<platform::Guid, std::int64_t> GameGainByGroup;
  platform::OrderedMap<platform::Guid, std::int64_t> GameGainByEntity;

  static void Describe(platform::Description<GameStatisticsTracker>& type);
};

struct GameSessionData {
  GameFeatures Features;
  std::int32_t StagesCompleted = 0;
  std::int32_t TotalAmountOfSpins = 0;
  Past<platform::DateTime> SessionStartDateUtc;
  GameStatisticsTracker GameStatistics;
  std::int32_t SeasonPassCurrencyAwarded = 0;
  std::int32_t PiggyBankCurrencyAwarded = 0;
  float RewardsMultiplier = 1;  // a factor for the rewards at the end of the run
  std::int32_t RemoveTokensUsed = 0;
  std::int32_t RerollTokensUsed = 0;

  static void Describe(platform::Description<GameSessionData>& type);
};

}  // namespace engine
