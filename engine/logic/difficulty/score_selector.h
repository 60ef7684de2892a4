// Turns the gains of spins that were tried out into the chances with which one of them is chosen. The chances are in
// the order of the gains and add up to 1.
#pragma once

#include <cstdint>
#include <span>
#include <vector>

namespace engine {

class DynamicDifficultyScoreSelectorConfig;

// Favours gains near a target, which is the missing coins, and less of them the higher the difficulty is. Gains that
// differ from it by orders of magnitude get almost no chance. Throws for fewer than two results.
std::vector<float> CalculateOptionWeights(std::int64_t missingCoins, float difficulty01,
                                          std::span<const std::int64_t> results, float temperature);

// Calculates the same with the score selector's network. Throws without results.
std::vector<float> CalculateOptionWeights(const DynamicDifficultyScoreSelectorConfig& config, std::int64_t missingScore,
                                          float missingCoinsStageRatio, float difficulty01,
                                          std::span<const std::int64_t> results);

// Sorts the values. Throws when there are none.
float CalcMedian(std::span<std::int64_t> toCalc);

}  // namespace engine
