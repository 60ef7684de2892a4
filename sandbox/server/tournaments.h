// There is one tournament for each day in UTC. All players share one bracket with twenty invented rivals. The rivals
// are the same for each request on a day, and their scores grow during the day. The best rival always has a slightly
// higher score than the player had the last time.
#pragma once

#include "engine/meta/online/tournaments/tournament_client.h"

namespace sandbox {

class Profiles;

class Tournaments {
 public:
  // The player who sends the request, and its time.
  struct Caller {
    platform::Guid PlayerId;
    platform::DateTime Now;
    const sandbox::Profiles& Profiles;
  };

  // Any time on a day identifies the tournament of that day.
  static engine::wire::TournamentPreliminaryDTO Preliminary(platform::DateTime moment);
  engine::wire::TournamentDTO Standings(const Caller& caller, platform::DateTime moment) const;

  // Joining again has no effect.
  engine::wire::TournamentDTO Join(const Caller& caller, const engine::wire::TournamentJoinRequest& request);
  // Keeps the higher score with its hero.
  void UpdateScore(const Caller& caller, const engine::wire::TournamentUpdateScoreRequest& request);
  // Returns each ended tournament until the player's save contains its reward, because an answer may be lost. If
  // another save replaces that one before the player joins the next tournament, the reward is due again.
  engine::wire::TournamentClaimRewardResponse Claim(const Caller& caller) const;
  void FindRewardsIn(const std::vector<std::uint8_t>& save);

  static void Describe(platform::Description<Tournaments>& type);

 private:
  struct Participant {
    std::int64_t Score = 0;
    engine::HeroType Hero{};
    bool IsInSave = false;  // the reward is in the player's latest save
    bool HasClaimed = false;

    static void Describe(platform::Description<Participant>& type);
  };

  void RequireJoined(const Caller& caller, platform::DateTime day) const;
  engine::wire::BracketParticipantsDetailsDTO Leaderboard(const Caller& caller, platform::DateTime day) const;
  std::int64_t LastScoreBefore(platform::DateTime day, const platform::Guid& player) const;

  platform::OrderedMap<platform::DateTime, platform::OrderedMap<platform::Guid, Participant>> _days;
};

}  // namespace sandbox
