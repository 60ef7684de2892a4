// A tournament for every day in UTC. All who join share one bracket with twenty invented rivals, who are the same
// whenever that day is asked for, and whose scores grow while it lasts. To each player the best of them sails a little
// better than that player did last time.
#pragma once

#include "engine/meta/online/tournaments/tournament_client.h"

namespace sandbox {

class Profiles;

class Tournaments {
 public:
  // Who is asking, and when.
  struct Caller {
    platform::Guid PlayerId;
    platform::DateTime Now;
    const sandbox::Profiles& Profiles;
  };

  // Any moment of a day names its tournament.
  static engine::wire::TournamentPreliminaryDTO Preliminary(platform::DateTime moment);
  engine::wire::TournamentDTO Standings(const Caller& caller, platform::DateTime moment) const;

  // Joining again changes nothing.
  engine::wire::TournamentDTO Join(const Caller& caller, const engine::wire::TournamentJoinRequest& request);
  // Keeps the higher score, with its hero.
  void UpdateScore(const Caller& caller, const engine::wire::TournamentUpdateScoreRequest& request);
  // Tells of each ended tournament until the player joins the next one, because an answer may be lost.
  engine::wire::TournamentClaimRewardResponse Claim(const Caller& caller);

  static void Describe(platform::Description<Tournaments>& type);

 private:
  struct Participant {
    std::int64_t Score = 0;
    engine::HeroType Hero{};
    bool IsResultSent = false;
    bool HasClaimed = false;

    static void Describe(platform::Description<Participant>& type);
  };

  void RequireJoined(const Caller& caller, platform::DateTime day) const;
  engine::wire::BracketParticipantsDetailsDTO Leaderboard(const Caller& caller, platform::DateTime day) const;
  std::int64_t LastScoreBefore(platform::DateTime day, const platform::Guid& player) const;

  platform::OrderedMap<platform::DateTime, platform::OrderedMap<platform::Guid, Participant>> _days;
};

}  // namespace sandbox
