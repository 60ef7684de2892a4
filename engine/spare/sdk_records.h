// The format in which scores were reported after each spin. The local cache still contains it, but nothing sends such
// reports now.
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
