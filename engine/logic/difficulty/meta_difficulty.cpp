/*
 * Estimates the time played from the spins of the lost runs and compares it with the time planned
 * for the world. If about one more run would use up that time, the target follows from time alone.
 * Otherwise one estimate from past results and one from the time spent are made, and the lower one
 * is used within the configured limits.
 */
#include "engine/logic/difficulty/meta_difficulty.h"

#include <algorithm>

#include "engine/config/run/dynamic_difficulty_config.h"
#include "engine/foundations/math_utils.h"
#include "engine/foundations/random_provider.h"

namespace engine {

namespace {

using LostRun = MetaDynamicDifficultyData::GameDdaData;

// The newest run counts most: the one before it half as much, the one before that a third.
LostRun AverageOfLast(std::span<const LostRun> runs, std::int32_t amount) {
  // A negative amount counts as 0. Then neither loop runs, and the total weight of 0 is never
  // divided by.
  const std::size_t count = std::min(runs.size(), static_cast<std::size_t>(std::max(amount, 0)));
  const auto weightOf = [](std::size_t age) { return 1 / static_cast<float>(age + 1); };
  float totalWeight = 0;
  for (std::size_t age = 0; age < count; ++age) totalWeight += weightOf(age);

  LostRun average;
  for (std::size_t age = 0; age < count; ++age) {
    // New runs are appended, so age 0 is the last entry. Three runs get shares of about 0.55, 0.27
    // and 0.18.
    const LostRun& run = runs[runs.size() - 1 - age];
    average.Fail += weightOf(age) / totalWeight * run.Fail;
    average.TargetToFail += weightOf(age) / totalWeight * run.TargetToFail;
  }
  return average;
}

}  // namespace

float CalculateMetaDifficulty(const DynamicDifficultyConfig& config, platform::TimeSpan worldTargetTime,
                              std::span<const LostRun> lostRuns, IRandomProvider& random) {
  const auto targetSeconds = static_cast<float>(CutToWhole<std::int32_t>(worldTargetTime.TotalSeconds()));
  // Without a planned time there is nothing to divide by, so the whole world is the target.
  if (targetSeconds == 0) return 1;
  if (lostRuns.empty()) return config.MinTarget;

  std::int64_t seconds = 0;
  for (const LostRun& run : lostRuns) seconds += std::int64_t{run.SpinAmount} * config.SpinTimeEstimateInSeconds;
  const auto played = static_cast<float>(seconds);
  const float highest = 1 + config.MaxTargetOverflow;
  // Adds one average run, lengthened by the buffer. After 3 runs of 3000 seconds in total and with
  // a buffer of 0.5, this is 3000 + 1000 * 1.5 = 4500.
  const float projected = played + played / static_cast<float>(lostRuns.size()) * (config.AverageTimeBuffer + 1);
  if (projected >= targetSeconds) return std::min(highest, projected / targetSeconds);

  // The longer the player has played, the larger the steps become, and the less chance and past results matter.
  const float spent = played / targetSeconds;
  // The range is lopsided: an amplitude of 0.4 gives -0.1 to 0.4, so chance raises the step
  // further than it lowers it.
  const float volatility = random.Range(-0.25f * config.VolatilityAmplitude, config.VolatilityAmplitude);
  // With half the time spent and a base step of 0.2, the step is 0.75 * 0.5 * 0.2 = 0.075. The
  // minimum applies before chance does, so the final step can be a little below it.
  const float step =
      std::max(config.MinStep, (0.5f + 0.5f * spent) * spent * config.BaseStep) * (1 + (1 - spent) * volatility);

  const LostRun past = AverageOfLast(lostRuns, config.GamesToAverageMDDA);
  const float performance = past.TargetToFail == 0 ? 1
                                                   : 1 + (1 - past.Fail / past.TargetToFail) *
                                                             config.PerformanceMultiplier * (1 - 0.75f * spent);
  const float base = std::max(config.MinTarget, std::min(spent, highest));
  const float byResults = base + ((past.Fail + (1 - past.Fail) * step) * performance - base) * 0.5f;
  // Covers a part of the way from the share of time spent to 1: 0.5 with a step of 0.09 gives
  // 0.545.
  const float byTime = spent + (1 - spent) * step;
  // The upper limit is applied last, so it wins if the configured minimum is above it.
  return std::min(std::max(std::min(byResults, byTime), config.MinTarget), highest);
}

}  // namespace engine
