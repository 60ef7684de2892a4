// What a choice in a run is worth: the same run is played on from there with each of the possibilities, several times.
// They start from the very same state, so that little is left to chance.
#pragma once

#include <map>

#include "simulation/single_run.h"

namespace engine {

struct AnswerTrial {
  platform::Guid Question;
  std::map<std::int32_t, double> StagesByAnswer;  // that the run completes, on average
};
// At each question mark that leaves a choice.
std::vector<AnswerTrial> TryAllAnswers(TrialEngine& engine, const RunSetUp& setUp, std::uint32_t seed);

struct BetTrial {
  platform::Guid Question;
  std::int32_t Answer = 0;
  int StagesBehind = 0;
  double Toll = 1;         // times the usual one
  double ChanceToPay = 0;  // of the usual one, for who takes what is sure
  double ChanceToWin = 0;
  double StagesBrought = 0;
};
// At each of those question marks, what is staked against what is sure.
std::vector<BetTrial> TryBets(TrialEngine& engine, const RunSetUp& setUp, std::uint32_t seed,
                              const std::vector<platform::Guid>& bets);

struct StakeTrial {
  double ChanceToPay = 0;  // the stage, with one spin after the other
  double StagesBrought = 0;
};
// At the last two or three spins of each stage: all of them at once, against one after the other.
std::vector<StakeTrial> TryStakes(TrialEngine& engine, const RunSetUp& setUp, std::uint32_t seed);

struct RelicTrial {
  platform::Guid Relic;
  int StagesBehind = 0;
  double StagesBrought = 0;
};
// At each choice of a relic: those on offer, against none.
std::vector<RelicTrial> TryRelics(TrialEngine& engine, const RunSetUp& setUp, std::uint32_t seed);

// Rarities that symbols are offered in after the seventh stage, by the luck that is shown: "×2" and so on.
std::map<int, std::vector<RarityType>> TryLuck(TrialEngine& engine, const RunSetUp& setUp, std::uint32_t seed);

}  // namespace engine
