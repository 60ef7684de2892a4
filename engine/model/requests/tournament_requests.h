// The daily tournament: its lobby, its run and its reward.
#pragma once

#include <optional>

#include "engine/model/requests/claim_requests.h"
#include "platform/async/cancellation.h"
#include "platform/core/date_time.h"

namespace engine {

struct UnclaimedTournamentRewardsNotification;

struct GetTournamentsRequest {
  std::optional<platform::DateTime> TournamentStartTime = {};  // if absent, today's tournament
  platform::CancellationToken CancellationToken = {};
};

struct SetActiveGameToTournamentRequest {
  engine::HeroType HeroType{};
  platform::CancellationToken CancellationToken = {};
};

using ClaimTournamentRewardsNotificationRequest = BaseClaimNotificationRequest<UnclaimedTournamentRewardsNotification>;

}  // namespace engine
