// Calls to the tournament server. A tournament is identified by its start time. Without one, today's tournament is
// used.
#pragma once

#include <cstdint>
#include <optional>

#include "engine/meta/online/rest_response.h"
#include "engine/model/notifications/tournament.h"
#include "platform/async/cancellation.h"
#include "platform/async/task.h"
#include "platform/core/described.h"
#include "platform/core/guid.h"
#include "platform/core/ordered_map.h"

template <>
struct std::hash<platform::DateTime> {
  std::size_t operator()(platform::DateTime time) const noexcept { return static_cast<std::size_t>(time.Ticks()); }
};

namespace engine {

class RestClient;

namespace wire {

struct TournamentUrls {
  // A start time or "today" is appended to these two.
  static constexpr char GetPreliminaryData[] = "/tournaments/preliminary/";
  static constexpr char GetData[] = "/tournaments/";
  static constexpr char Join[] = "/tournaments/participants";
  static constexpr char UpdateScore[] = "/tournaments/score";
  static constexpr char Claim[] = "/tournaments/participants/claim";
};

struct BracketPreliminaryDetailsDTO {
  std::int32_t ModiferSeed = 0;  // the misspelled name is the one that the server uses

  static void Describe(platform::Description<BracketPreliminaryDetailsDTO>& type);
};

struct BracketParticipantsDetailsDTO {
  BracketLeaderboardSectionDTO LeaderboardSection;
  std::int32_t PlayerRank = 0;  // the index of the player's entry in the section

  static void Describe(platform::Description<BracketParticipantsDetailsDTO>& type);
};

struct BracketDataDTO {
  BracketPreliminaryDetailsDTO PreliminaryDetails;
  std::optional<BracketParticipantsDetailsDTO> ParticipantsDetails;  // absent until the player has joined

  static void Describe(platform::Description<BracketDataDTO>& type);
};

struct TournamentPreliminaryDTO {
  BracketPreliminaryDetailsDTO BracketData;
  platform::DateTime StartDate;
  platform::DateTime EndDate;

  static void Describe(platform::Description<TournamentPreliminaryDTO>& type);
};

struct TournamentDTO {
  BracketDataDTO BracketData;
  platform::DateTime StartDate;
  platform::DateTime EndDate;

  static void Describe(platform::Description<TournamentDTO>& type);
};

struct TournamentJoinRequest {
  engine::HeroType HeroType{};

  static void Describe(platform::Description<TournamentJoinRequest>& type);
};

struct TournamentUpdateScoreRequest {
  engine::HeroType HeroType{};
  std::int64_t Score = 0;
  platform::DateTime TournamentStartTime;

  static void Describe(platform::Description<TournamentUpdateScoreRequest>& type);
};

struct TournamentClaimRewardResponse {
  std::optional<platform::OrderedMap<platform::DateTime, TournamentSummaryDTO>> Summaries;  // by start time

  static void Describe(platform::Description<TournamentClaimRewardResponse>& type);
};

}  // namespace wire

// True if the player has not joined, or has nothing to claim. This is not an error.
inline bool IsUnknownToTournament(const RestResponse& response) {
  return response.StatusCode == HttpStatus::NotFound || response.StatusCode == HttpStatus::Unauthorized;
}

class TournamentApiClient {
 public:
  explicit TournamentApiClient(RestClient& server) : _server(server) {}

  platform::Task<RestResponseWith<wire::TournamentPreliminaryDTO>> GetPreliminaryDataAsync(
      std::optional<platform::DateTime> startTime);
  // The status is 404 if the player has not joined.
  platform::Task<RestResponseWith<wire::TournamentDTO>> GetDataAsync(std::optional<platform::DateTime> startTime,
                                                                     const platform::Guid& userId);
  platform::Task<RestResponseWith<wire::TournamentDTO>> JoinAsync(const wire::TournamentJoinRequest& request,
                                                                  const platform::Guid& userId,
                                                                  platform::CancellationToken token);
  // The status is 410 if the tournament has ended.
  platform::Task<RestResponse> UpdateScoreAsync(const wire::TournamentUpdateScoreRequest& request,
                                                const platform::Guid& userId, platform::CancellationToken token);
  // Has no time limit, because a server may send the result of each tournament only once.
  platform::Task<RestResponseWith<wire::TournamentClaimRewardResponse>> ClaimAsync(const platform::Guid& userId);

 private:
  RestClient& _server;
};

}  // namespace engine
