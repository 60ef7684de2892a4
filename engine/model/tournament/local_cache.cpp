/*
 * Keeps a running score per hero and describes the cached tournament data to the platform.
 * AddScore builds on GetScore, so a hero needs no setup before the first score.
 */
#include "engine/model/tournament/local_cache.h"

#include "engine/foundations/math_utils.h"
#include "platform/core/description.h"

namespace engine {

// A hero without an entry has 0, the same as after ResetScore, and asking does not create an
// entry.
std::int64_t TournamentLocalCache::GetScore(HeroType hero) const {
  const std::int64_t* const score = _currentRunsScore.Find(hero);
  return score ? *score : 0;
}

// Reads the old score, adds to it and writes the sum back: 40 and then 25 for a new hero give 65.
void TournamentLocalCache::AddScore(HeroType hero, std::int64_t score) {
  _currentRunsScore.Set(hero, SafeLongAddition(GetScore(hero), score));
}

void UpdateSpinScorePayload::Describe(platform::Description<UpdateSpinScorePayload>& type) {
  type.Named("Varnhold.Core.Data.Game.Meta.Data.UpdateSpinScorePayload", "Varnhold.Core.Data")
      .Member<&UpdateSpinScorePayload::SpinStartTime>("SpinStartTime")
      .Member<&UpdateSpinScorePayload::RunCumulatedSpinGain>("RunCumulatedSpinGain")
      .Member<&UpdateSpinScorePayload::HeroType>("HeroType")
      .Member<&UpdateSpinScorePayload::SpinNumber>("SpinNumber")
      .Member<&UpdateSpinScorePayload::RunId>("RunId");
}

// The queue is described as _serializableDeadLetterQueue, a name that differs from its field.
void TournamentLocalCache::Describe(platform::Description<TournamentLocalCache>& type) {
  type.Named("Varnhold.Core.Data.Game.Meta.Data.TournamentLocalCache", "Varnhold.Core.Data")
      .Member<&TournamentLocalCache::TournamentStartTime>("TournamentStartTime")
      .Member<&TournamentLocalCache::UpdateSpinScoreDeadLetterQueue>("_serializableDeadLetterQueue")
      .Member<&TournamentLocalCache::Brackets>("Brackets")
      .Member<&TournamentLocalCache::_currentRunsScore>("_currentRunsScore");
}

}  // namespace engine
