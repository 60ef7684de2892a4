// What earlier versions of the game kept of a tournament on the device.
#pragma once

#include <cstdint>
#include <deque>

#include "engine/model/tournament/brackets.h"
#include "platform/core/date_time.h"
#include "platform/core/object.h"
#include "platform/core/ordered_map.h"

namespace engine {

// The report of one spin to the server.
struct UpdateSpinScorePayload {
  platform::DateTime SpinStartTime;
  std::int64_t RunCumulatedSpinGain = 0;
  engine::HeroType HeroType{};
  std::int32_t SpinNumber = 0;
  platform::Guid RunId;

  static void Describe(platform::Description<UpdateSpinScorePayload>& type);
};

class TournamentLocalCache final : public platform::Object {
 public:
  platform::DateTime TournamentStartTime;
  std::deque<UpdateSpinScorePayload> UpdateSpinScoreDeadLetterQueue;  // never reached the server; the oldest first
  platform::OrderedMap<HeroType, BracketData> Brackets;

  // Of the hero's current run.
  std::int64_t GetScore(HeroType hero) const;
  void AddScore(HeroType hero, std::int64_t score);
  void ResetScore(HeroType hero) { _currentRunsScore.Set(hero, 0); }

  static void Describe(platform::Description<TournamentLocalCache>& type);

 private:
  platform::OrderedMap<HeroType, std::int64_t> _currentRunsScore;
};

}  // namespace engine
