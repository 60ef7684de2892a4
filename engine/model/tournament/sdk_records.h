// The form in which scores were reported spin by spin, as the local cache still holds them. Nothing sends these now.
#pragma once

#include <string>
#include <vector>

#include "engine/model/tournament/local_cache.h"

namespace engine {

struct StartTournamentSdkRequest {
  engine::HeroType HeroType{};
};
struct StartTournamentSdkResponse {};

struct UpdateScoreSDKRequest {
  std::vector<UpdateSpinScorePayload> ScoresToUpdate;
  std::string IdempotencyKey;
  std::string TournamentId;
  std::string JwtToken = {};
};
struct UpdateScoreResponse {};

struct EndTournamentSdkResponse {
  engine::TournamentSummary TournamentSummary;
};

}  // namespace engine
