// The tuning of dynamic difficulty, which chooses each spin's seed among several that it has tried out.
#pragma once

#include <cstdint>
#include <optional>

#include "engine/foundations/assert_tool.h"
#include "engine/model/primitives/vector2.h"
#include "platform/core/date_time.h"

namespace engine {

// Each pair is a range: x at its lowest difficulty, y at its highest. "Easy" covers the lower half of all difficulties,
// "Hard" the upper one.
class DynamicDifficultyScoreSelectorConfig final : public platform::Object, public IGameIntegrityTestable {
 public:
  SimpleVector2 MinRatioWhenNotMissingCoins{6, 9};
  SimpleVector2 MultWhenNotMissingCoinsEasy{0.05f, 0.2f};
  SimpleVector2 MultWhenNotMissingCoinsHard{0.2f, 1};
  SimpleVector2 MultWhenMissingCoinsHard{2, 8};
  SimpleVector2 MinRatioWhenMissingCoins{6, 10};

  void AssertSetupValidity(IAssertTool&, IGameContainer&, platform::Ptr<const platform::Object>) const override {}

  static void Describe(platform::Description<DynamicDifficultyScoreSelectorConfig>& type);
};

class DynamicDifficultyConfig final : public platform::Object, public IGameIntegrityTestable {
 public:
  // Within a run
  std::optional<std::int32_t> AmountOfSpinSimulations;  // seeds to try for each spin; none are when it is absent
  float LowestLuckModifierDifficultyMultiplier = 0.2f;  // what is left of luck at the highest difficulty
  std::int32_t AmountOfSpinsToAverage = 8;
  // How many stages the one whose income is aimed at may lie from the current one; spelled as content spells it.
  std::int32_t MaxStageDifficultyModifer = 2;
  platform::Ref<const DynamicDifficultyScoreSelectorConfig> ScoreSelectorConfig =
      platform::Make<DynamicDifficultyScoreSelectorConfig>();

  // From run to run: the share of the world that the next one should get through
  platform::TimeSpan DefaultWorldTargetTime = platform::TimeSpan::FromHours(2);  // of play, until a world is cleared
  float BaseStep = 0.25f;
  float MinStep = 0.1f;
  float MinTarget = 0.2f;
  float VolatilityAmplitude = 8;
  float AverageTimeBuffer = 2;  // in runs of average length
  float MaxTargetOverflow = 0.2f;
  float PerformanceMultiplier = 1.5f;
  std::int32_t SpinTimeEstimateInSeconds = 5;
  std::int32_t GamesToAverageMDDA = 5;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;

  static void Describe(platform::Description<DynamicDifficultyConfig>& type);
};

}  // namespace engine
