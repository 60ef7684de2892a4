/*
 * Each client method turns its arguments into one request and returns the task of the shared
 * RestClient, without awaiting it or looking at the status. Reads name the tournament in the path,
 * while joining and score updates carry a JSON body. The Describe functions below tie the members
 * of the wire types to their field names.
 */
#include "engine/meta/online/tournaments/tournament_client.h"

#include "engine/meta/online/rest_client.h"

namespace engine {

using platform::CancellationToken;
using platform::DateTime;
using platform::Guid;
using platform::HttpMethod;
using platform::Task;
using wire::TournamentUrls;

namespace {

// A short limit for the three calls for which the player and all other requests must wait.
constexpr std::chrono::seconds Patience{3};

// Nothing is put between the two parts, so the path must end in a slash. Without a start time,
// "/tournaments/" becomes "/tournaments/today".
std::string PathOfDay(const char* path, std::optional<DateTime> startTime) {
  return path + (startTime ? ToIso8601(*startTime) : "today");
}

}  // namespace

Task<RestResponseWith<wire::TournamentPreliminaryDTO>> TournamentApiClient::GetPreliminaryDataAsync(
    std::optional<DateTime> startTime) {
  // No user is given, because this answer holds nothing about a particular player.
  return _server.Fetch<wire::TournamentPreliminaryDTO>(
      {.Path = PathOfDay(TournamentUrls::GetPreliminaryData, startTime), .Timeout = Patience});
}

Task<RestResponseWith<wire::TournamentDTO>> TournamentApiClient::GetDataAsync(std::optional<DateTime> startTime,
                                                                              const Guid& userId) {
  // The user is needed here, because the bracket can contain the player's own rank and leaderboard
  // section.
  return _server.Fetch<wire::TournamentDTO>(
      {.Path = PathOfDay(TournamentUrls::GetData, startTime), .UserId = userId, .Timeout = Patience});
}

Task<RestResponseWith<wire::TournamentDTO>> TournamentApiClient::JoinAsync(const wire::TournamentJoinRequest& request,
                                                                           const Guid& userId,
                                                                           CancellationToken token) {
  // The values are matched to the request's fields by position: method, path, user, body, time
  // limit. A field inserted among them would shift the rest.
  return _server.Fetch<wire::TournamentDTO>(
      {HttpMethod::Put, TournamentUrls::Join, userId, ToWireJson(request), Patience}, std::move(token));
}

Task<RestResponse> TournamentApiClient::UpdateScoreAsync(const wire::TournamentUpdateScoreRequest& request,
                                                         const Guid& userId, CancellationToken token) {
  // Patience is left out, because scores are sent from the backlog and no player waits for them.
  // Execute is enough, since the caller needs only the status.
  return _server.Execute({HttpMethod::Put, TournamentUrls::UpdateScore, userId, ToWireJson(request)}, std::move(token));
}

Task<RestResponseWith<wire::TournamentClaimRewardResponse>> TournamentApiClient::ClaimAsync(const Guid& userId) {
  // No cancellation token is taken either, so a caller has no means here to break off a claim that
  // is under way.
  return _server.Fetch<wire::TournamentClaimRewardResponse>({HttpMethod::Post, TournamentUrls::Claim, userId});
}

namespace wire {

// The quoted names here and below are the field names of the messages. A member can be renamed in
// C++, but its text must stay as the server knows it.
void BracketPreliminaryDetailsDTO::Describe(platform::Description<BracketPreliminaryDetailsDTO>& type) {
  type.Member<&BracketPreliminaryDetailsDTO::ModiferSeed>("ModiferSeed");
}

void BracketParticipantsDetailsDTO::Describe(platform::Description<BracketParticipantsDetailsDTO>& type) {
  type.Member<&BracketParticipantsDetailsDTO::LeaderboardSection>("LeaderboardSection")
      .Member<&BracketParticipantsDetailsDTO::PlayerRank>("PlayerRank");
}

void BracketDataDTO::Describe(platform::Description<BracketDataDTO>& type) {
  type.Member<&BracketDataDTO::PreliminaryDetails>("PreliminaryDetails")
      .Member<&BracketDataDTO::ParticipantsDetails>("ParticipantsDetails");
}

// BracketData has a different shape here than in TournamentDTO. The seed is at
// BracketData.ModiferSeed here, but at BracketData.PreliminaryDetails.ModiferSeed there.
void TournamentPreliminaryDTO::Describe(platform::Description<TournamentPreliminaryDTO>& type) {
  type.Member<&TournamentPreliminaryDTO::BracketData>("BracketData")
      .Member<&TournamentPreliminaryDTO::StartDate>("StartDate")
      .Member<&TournamentPreliminaryDTO::EndDate>("EndDate");
}

void TournamentDTO::Describe(platform::Description<TournamentDTO>& type) {
  type.Member<&TournamentDTO::BracketData>("BracketData")
      .Member<&TournamentDTO::StartDate>("StartDate")
      .Member<&TournamentDTO::EndDate>("EndDate");
}

void TournamentJoinRequest::Describe(platform::Description<TournamentJoinRequest>& type) {
  type.Member<&TournamentJoinRequest::HeroType>("HeroType");
}

// The tournament is named by the start time in the body, because the path for scores is the same
// for every tournament.
void TournamentUpdateScoreRequest::Describe(platform::Description<TournamentUpdateScoreRequest>& type) {
  type.Member<&TournamentUpdateScoreRequest::HeroType>("HeroType")
      .Member<&TournamentUpdateScoreRequest::Score>("Score")
      .Member<&TournamentUpdateScoreRequest::TournamentStartTime>("TournamentStartTime");
}

// The map is optional, so an answer without summaries can be told from one with an empty map.
void TournamentClaimRewardResponse::Describe(platform::Description<TournamentClaimRewardResponse>& type) {
  type.Member<&TournamentClaimRewardResponse::Summaries>("Summaries");
}

}  // namespace wire

}  // namespace engine
