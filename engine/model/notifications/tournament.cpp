/*
 * Describes the tournament notifications and the result data nested in one of them. The chain runs
 * from UnclaimedTournamentRewardsNotification through a TournamentSummaryDTO and its section to
 * the leaderboard rows, and each link has its own Describe. TournamentScoreSyncStatusMessage
 * declares none and so does not appear here.
 */
#include "engine/model/notifications/tournament.h"

#include "platform/core/description.h"

namespace engine {

void TournamentUnlockedNotification::Describe(platform::Description<TournamentUnlockedNotification>& type) {
  // HeroType after the class name is the field; inside the class, the type of the same name is
  // written engine::HeroType.
  type.Named("Varnhold.Core.Data.Contracts.Notifications.Tournament.TournamentUnlockedNotification",
             "Varnhold.Core.Data")
      .Member<&TournamentUnlockedNotification::HeroType>("HeroType");
}

void TournamentEndedNotification::Describe(platform::Description<TournamentEndedNotification>& type) {
  type.Named("Varnhold.Core.Data.Contracts.Notifications.Tournament.TournamentEndedNotification", "Varnhold.Core.Data");
}

void BracketLeaderboardRowDTO::Describe(platform::Description<BracketLeaderboardRowDTO>& type) {
  type.Named("Varnhold.Core.Data.Contracts.DTO.BracketLeaderboardRowDTO", "Varnhold.Core.Data")
      .Member<&BracketLeaderboardRowDTO::Score>("Score")
      .Member<&BracketLeaderboardRowDTO::PictureUri>("PictureUri")
      .Member<&BracketLeaderboardRowDTO::HeroType>("HeroType")
      .Member<&BracketLeaderboardRowDTO::Name>("Name");
}

void BracketLeaderboardSectionDTO::Describe(platform::Description<BracketLeaderboardSectionDTO>& type) {
  type.Named("Varnhold.Core.Data.Contracts.DTO.BracketLeaderboardSectionDTO", "Varnhold.Core.Data")
      .Member<&BracketLeaderboardSectionDTO::Entries>("Entries");
}

void TournamentSummaryDTO::Describe(platform::Description<TournamentSummaryDTO>& type) {
  // Rank is an index into the section's Entries, which start with the first place, so a Rank of 0
  // means first place.
  type.Named("Varnhold.Core.Data.Contracts.DTO.TournamentSummaryDTO", "Varnhold.Core.Data")
      .Member<&TournamentSummaryDTO::StartDate>("StartDate")
      .Member<&TournamentSummaryDTO::Score>("Score")
      .Member<&TournamentSummaryDTO::Rank>("Rank")
      .Member<&TournamentSummaryDTO::LeaderboardSectionDto>("LeaderboardSectionDto");
}

void UnclaimedTournamentRewardsNotification::Describe(
    platform::Description<UnclaimedTournamentRewardsNotification>& type) {
  // The type is also an IEngineMessage, but that base has no fields and no Describe, so only the
  // claimable base is listed. Summaries holds a single summary despite its plural name.
  type.Named("Varnhold.Core.Data.Contracts.Notifications.Tournament.UnclaimedTournamentRewardsNotification",
             "Varnhold.Core.Data")
      .Base<IClaimableNotification>()
      .Member<&UnclaimedTournamentRewardsNotification::TournamentStartingDate>("TournamentStartingDate")
      .Member<&UnclaimedTournamentRewardsNotification::Summaries>("Summaries");
}

}  // namespace engine
