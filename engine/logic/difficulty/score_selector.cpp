/*
 * Turns the simulated gains of a spin into weights that add up to 1, in the order of the gains.
 * One overload measures how far each gain is from a target and favours the closest; the other lets
 * a neural network judge each gain. Both limit the difficulty to 0 to 1 first.
 */
#include "engine/logic/difficulty/score_selector.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numeric>

#include "engine/config/run/dynamic_difficulty_config.h"
#include "engine/foundations/math_utils.h"
#include "engine/logic/difficulty/neural_network.h"
#include "platform/core/exception.h"

namespace engine {

namespace {

constexpr float Power = 5;
constexpr float PowerMult = 2;
// The worst score counts at most this many times as much as the second worst.
constexpr float ScoreClamp = 100;

void RequireResults(std::size_t count, std::size_t needed) {
  if (count < needed) throw platform::ArgumentException("There are too few results to weigh", "results");
}

// Gives 0 for 0, so an exact hit never counts as lying on the worse side unless the leaning is 0
// too, where the power is the same anyway.
int Sign(float value) { return (value > 0) - (value < 0); }

float Within(SimpleVector2 range, float t) { return Lerp(range.x, range.y, t); }

// The sum must not be 0. SoftMax ensures this with a largest weight of 1, and the network's
// weights with a small addition.
std::vector<float> Normalize(std::vector<float> weights) {
  const float sum = std::accumulate(weights.begin(), weights.end(), 0.0f);
  for (float& weight : weights) weight /= sum;
  return weights;
}

std::vector<float> SoftMax(std::vector<float> logits, float temperature) {
  const float largest = std::ranges::max(logits);
  // Subtracting the largest value keeps the exponents at 0 or below for a positive temperature, so
  // the exponential can't overflow.
  for (float& logit : logits) logit = static_cast<float>(std::exp(double{(logit - largest) / temperature}));
  return Normalize(std::move(logits));
}

}  // namespace

std::vector<float> CalculateOptionWeights(std::int64_t missingCoins, float difficulty01,
                                          std::span<const std::int64_t> results, float temperature) {
  // Two are needed because the worst score is limited by the second worst.
  RequireResults(results.size(), 2);
  const float difficulty = Clamp01(difficulty01);
  const auto [smallest, largest] = std::ranges::minmax(results);
  const auto needed = static_cast<float>(std::max({std::int64_t{0}, missingCoins, smallest}));
  // With 100 coins missing, the target is 100 at difficulty 0, 65 at 0.5 and 30 at 1, as long as
  // the gains reach that far. If nothing is missing and no gain is negative, it is the smallest
  // gain.
  const float target =
      Clamp(needed * (1 - 0.7f * difficulty), static_cast<float>(smallest), static_cast<float>(largest));
  const double targetMagnitude = std::log10(double{std::max(target, 1e-8f)});
  // Above 0, gains over the target are the worse ones; below 0, gains under the target are.
  const float leaning = 2 * difficulty - 1;

  std::vector<float> scores;
  scores.reserve(results.size());
  for (const std::int64_t result : results) {
    const double magnitude = std::log10(double{std::max(static_cast<float>(result), 1e-8f) + 1});
    // Comparing logarithms measures ratios: for large gains, ten times the target and a tenth of
    // it both deviate by about 1.
    const auto deviation = static_cast<float>(magnitude - targetMagnitude);
    // On the worse side, the power grows from 5 to 15 with the leaning. At difficulty 0.75 the
    // leaning is 0.5 and the power 10, so a deviation of 1 scores 1024 instead of 32.
    const float power = Sign(deviation) == Sign(leaning) ? Power * (std::abs(leaning) * PowerMult + 1) : Power;
    scores.push_back(std::pow(std::abs(deviation) + 1, power));
  }

  std::array<float, 2> worst{};
  std::ranges::partial_sort_copy(scores, worst, std::greater());
  const float top = std::min(worst[0], worst[1] * ScoreClamp);
  // Turns the scores round, so that the closest gain gets the largest value and the worst gets 0.
  // Scores of 1, 32 and 10000 have a top of 3200 and become 3199, 3168 and 0.
  for (float& score : scores) score = top - std::min(score, top);
  return SoftMax(std::move(scores), temperature);
}

std::vector<float> CalculateOptionWeights(const DynamicDifficultyScoreSelectorConfig& config, std::int64_t missingScore,
                                          float missingCoinsStageRatio, float difficulty01,
                                          std::span<const std::int64_t> results) {
  RequireResults(results.size(), 1);
  const float difficulty = Clamp01(difficulty01);
  const bool isEasy = difficulty <= 0.5f;
  // Runs from 0 to 1 over the upper half of the difficulty. It is negative below that, so only the
  // hard cases may use it.
  const float hardness = (difficulty - 0.5f) * 2;
  // At least 1, because a spin may gain nothing and the other gains are divided by this.
  const auto lowest = static_cast<float>(std::max<std::int64_t>(std::ranges::min(results), 1));
  const auto ratioOf = [&](float result) {
    // Also keeps zero and negative amounts out of the division. At difficulty 0.3, a gain of 100
    // with 200 missing gives 0.8 * 100 / 200 = 0.4 before the limit.
    if (missingScore > 1) {
      const float mult = isEasy ? difficulty + 0.5f : Within(config.MultWhenMissingCoinsHard, hardness);
      return std::min(Within(config.MinRatioWhenMissingCoins, difficulty),
                      mult * result / static_cast<float>(missingScore));
    }
    const float mult = isEasy ? Within(config.MultWhenNotMissingCoinsEasy, 2 * difficulty)
                              : Within(config.MultWhenNotMissingCoinsHard, hardness);
    return std::min(Within(config.MinRatioWhenNotMissingCoins, difficulty), result / lowest * mult);
  };

  std::vector<float> weights;
  for (const std::int64_t result : results) {
    const float ratio = ratioOf(static_cast<float>(result));
    // The order of the inputs must match the columns of the first layer. The small addition keeps
    // the sum above 0 even if the network rates every gain at almost 0.
    weights.push_back(ScoreSelectorNeuralNetwork().ForwardPass({difficulty, missingCoinsStageRatio, ratio}) + 0.00001f);
  }
  return Normalize(std::move(weights));
}

// Sorts the caller's data in place, so positions no longer match the seeds afterwards. For 3, 1,
// 10 and 4, the two middle values are 3 and 4, and the result is 3.5.
float CalcMedian(std::span<std::int64_t> toCalc) {
  RequireResults(toCalc.size(), 1);
  std::ranges::sort(toCalc);
  const std::size_t middle = toCalc.size() / 2;
  if (toCalc.size() % 2 == 1) return static_cast<float>(toCalc[middle]);
  return static_cast<float>(toCalc[middle - 1] + toCalc[middle]) * 0.5f;
}

}  // namespace engine
