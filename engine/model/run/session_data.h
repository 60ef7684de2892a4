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

struct GameStatisticsTracker {
  // Coins that lay with whoever was still there after a spin, by the ids that content gives groups and entities.
  platform::OrderedMap<platform::Guid, std::int64_t> GameGainByGroup;
  platform::OrderedMap<platform::Guid, std::int64_t> GameGainByEntity;
  // Of all coins, what each has paid: in the run by kind, and in the stage that was played last by entity. Rules of the
  // run have an empty id. The last is what each has helped others to pay.
  platform::OrderedMap<platform::Guid, std::int64_t> PaidInRun;
  platform::OrderedMap<std::int32_t, std::int64_t> PaidInStage;
  platform::OrderedMap<std::int32_t, std::int64_t> HelpInStage;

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
