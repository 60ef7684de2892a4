// What symbols are worth, in coins: a run's next spins are dealt on copies of it, with one symbol more.
#pragma once

#include <map>
#include <vector>

#include "simulation/single_run.h"

namespace engine {

struct Appraisal {
  double GainWithout = 0;                          // of a spin
  std::map<platform::Guid, double> GainWith = {};  // by the symbol that is added
};
// Of all that could be offered, when each of these stages begins. They are counted from 0.
std::map<int, Appraisal> AppraiseSymbols(TrialEngine& engine, const RunSetUp& setUp, const std::vector<int>& stages,
                                         std::uint32_t seed);

struct PickAppraisal {
  struct Offer {
    platform::Guid Symbol = {};
    double Gain = 0;  // of a spin
  };
  double GainWithout = 0;
  std::vector<Offer> Offers;  // the best first
};
// The first pick of symbols in each of these stages.
std::map<int, PickAppraisal> AppraisePicks(TrialEngine& engine, const RunSetUp& setUp, const std::vector<int>& stages,
                                           std::uint32_t seed);

}  // namespace engine
