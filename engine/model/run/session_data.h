// What a run counts, and which features it plays with.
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

// Coins gained in the run, by the ids that content gives groups and entities.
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
  float RewardsMultiplier = 1;  // of what the run pays at its end
  std::int32_t RemoveTokensUsed = 0;
  std::int32_t RerollTokensUsed = 0;

  static void Describe(platform::Description<GameSessionData>& type);
};

}  // namespace engine
