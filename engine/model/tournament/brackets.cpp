/*
 * Describes the bracket structs to the platform, from a single leaderboard row up to the whole
 * BracketData. They nest by value: the data holds the participants' details, these hold a section,
 * and the section holds its rows, so each level lists only its own fields.
 */
#include "engine/model/tournament/brackets.h"

#include "platform/core/description.h"

namespace engine {

void BracketLeaderboardRow::Describe(platform::Description<BracketLeaderboardRow>& type) {
  type.Named("Varnhold.Core.Data.Game.Meta.Data.BracketLeaderboardRow", "Varnhold.Core.Data")
      .Member<&BracketLeaderboardRow::Name>("Name")
      .Member<&BracketLeaderboardRow::PictureUri>("PictureUri")
      .Member<&BracketLeaderboardRow::Score>("Score")
      .Member<&BracketLeaderboardRow::HeroType>("HeroType");
}

// A row does not store its rank, which follows from its position: with a MinimalRankIndexInSection
// of 10, the third entry has rank index 12. The order of the entries therefore matters. The field
// Entries is described as _entries, and the two names must not be confused.
void BracketLeaderboardSection::Describe(platform::Description<BracketLeaderboardSection>& type) {
  type.Named("Varnhold.Core.Data.Game.Meta.Data.BracketLeaderboardSection", "Varnhold.Core.Data")
      .Member<&BracketLeaderboardSection::MinimalRankIndexInSection>("MinimalRankIndexInSection")
      .Member<&BracketLeaderboardSection::AmountInSection>("AmountInSection")
      .Member<&BracketLeaderboardSection::Entries>("_entries");
}

void BracketPreliminaryDetails::Describe(platform::Description<BracketPreliminaryDetails>& type) {
  type.Named("Varnhold.Core.Data.Game.Meta.Data.BracketPreliminaryDetails", "Varnhold.Core.Data")
      .Member<&BracketPreliminaryDetails::ModiferSeed>("ModiferSeed")
      .Member<&BracketPreliminaryDetails::TournamentId>("TournamentId");
}

// The player count is for the whole leaderboard and is kept apart from the section's own
// AmountInSection.
void BracketParticipantsDetails::Describe(platform::Description<BracketParticipantsDetails>& type) {
  type.Named("Varnhold.Core.Data.Game.Meta.Data.BracketParticipantsDetails", "Varnhold.Core.Data")
      .Member<&BracketParticipantsDetails::LeaderboardSection>("LeaderboardSection")
      .Member<&BracketParticipantsDetails::AmountOfPlayersInLeaderboard>("AmountOfPlayersInLeaderboard");
}

// ParticipantsDetails is optional, so a bracket without it is valid data and readers must test for
// it.
void BracketData::Describe(platform::Description<BracketData>& type) {
  type.Named("Varnhold.Core.Data.Game.Meta.Data.BracketData", "Varnhold.Core.Data")
      .Member<&BracketData::PreliminaryDetails>("PreliminaryDetails")
      .Member<&BracketData::ParticipantsDetails>("ParticipantsDetails");
}

}  // namespace engine
