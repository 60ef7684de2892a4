// Data of a tournament that earlier versions of the game stored on the device.
#pragma once

#include <cstdint>
#include <deque>

#include "engine/model/tournament/brackets.h"
#include "platform/core/date_time.h"
#include "platform/core/object.h"
#include "platform/core/ordered_map.h"

namespace engine {

// Reports the score of one spin to the server.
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
  // Reports that never reached the server, oldest first.
  std::deque<UpdateSpinScorePayload> UpdateSpinScoreDeadLetterQueue;
  platform::OrderedMap<HeroType, BracketData> Brackets;

  // The score in the hero's current run.
  std::int64_t GetScore(HeroType hero) const;
  void AddScore(HeroType hero, std::int64_t score);
  void ResetScore(HeroType hero) { _currentRunsScore.Set(hero, 0); }

  static void Describe(platform::Description<TournamentLocalCache>& type);

 private:
  platform::OrderedMap<HeroType, std::int64_t> _currentRunsScore;
};

}  // namespace engine
