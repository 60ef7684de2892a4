/*
 * Describes the counters, statistics and feature switches of a run to the platform.
 * GameSessionData is the root: it contains GameFeatures and GameStatisticsTracker by value, and
 * each of these brings its own description.
 */
#include "engine/model/run/session_data.h"

#include "platform/core/description.h"

namespace engine {

void GameFeatures::Describe(platform::Description<GameFeatures>& type) {
  type.Named("Varnhold.Core.Data.Game.GameFeatures", "Varnhold.Core.Data")
      .Member<&GameFeatures::ToggleStates>("ToggleStates");
}

// Both maps have the same type, so swapping the two member pointers would still compile, and would
// exchange the gains of groups and entities.
void GameStatisticsTracker::Describe(platform::Description<GameStatisticsTracker>& type) {
  type.Named("Varnhold.Core.Data.Game.GameStatisticsTracker", "Varnhold.Core.Data")
      .Member<&GameStatisticsTracker::GameGainByGroup>("GameGainByGroup")
      .Member<&GameStatisticsTracker::GameGainByEntity>("GameGainByEntity");
}

// A new field needs an entry here besides its default in the header. RewardsMultiplier is a factor
// and starts at 1, while the counters start at 0.
void GameSessionData::Describe(platform::Description<GameSessionData>& type) {
  type.Named("Varnhold.Core.Data.Game.GameSessionData", "Varnhold.Core.Data")
      .Member<&GameSessionData::Features>("Features")
      .Member<&GameSessionData::StagesCompleted>("StagesCompleted")
      .Member<&GameSessionData::TotalAmountOfSpins>("TotalAmountOfSpins")
      .Member<&GameSessionData::SessionStartDateUtc>("SessionStartDateUtc")
      .Member<&GameSessionData::GameStatistics>("GameStatistics")
      .Member<&GameSessionData::SeasonPassCurrencyAwarded>("SeasonPassCurrencyAwarded")
      .Member<&GameSessionData::PiggyBankCurrencyAwarded>("PiggyBankCurrencyAwarded")
      .Member<&GameSessionData::RewardsMultiplier>("RewardsMultiplier")
      .Member<&GameSessionData::RemoveTokensUsed>("RemoveTokensUsed")
      .Member<&GameSessionData::RerollTokensUsed>("RerollTokensUsed");
}

}  // namespace engine
