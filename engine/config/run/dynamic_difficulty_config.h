// The settings for dynamic difficulty, which simulates each spin with several seeds and chooses one of them.
#pragma once

#include <cstdint>
#include <optional>

#include "engine/foundations/assert_tool.h"
#include "engine/model/primitives/vector2.h"
#include "platform/core/date_time.h"

namespace engine {

// Each pair is a range: x at its lowest difficulty, and y at its highest. "Easy" applies to difficulties up to 0.5, and
// "Hard" to those above.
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
  // the number of seeds that are simulated for each spin; none if absent
  std::optional<std::int32_t> AmountOfSpinSimulations;
  float LowestLuckModifierDifficultyMultiplier = 0.2f;  // the factor for luck at the highest difficulty
  std::int32_t AmountOfSpinsToAverage = 8;
  // The highest distance between the current stage and the stage whose cost determines the target income. The
  // misspelled name is the one in content.
  std::int32_t MaxStageDifficultyModifer = 2;
  platform::Ref<const DynamicDifficultyScoreSelectorConfig> ScoreSelectorConfig =
      platform::Make<DynamicDifficultyScoreSelectorConfig>();

  // Between runs: the share of the world that the player should complete in the next run
  // the playing time until a world is completed
  platform::TimeSpan DefaultWorldTargetTime = platform::TimeSpan::FromHours(2);
  float BaseStep = 0.25f;
  float MinStep = 0.1f;
  float MinTarget = 0.2f;
  float VolatilityAmplitude = 8;
  float AverageTimeBuffer = 2;  // the number of runs of average length
  float MaxTargetOverflow = 0.2f;
  float PerformanceMultiplier = 1.5f;
  std::int32_t SpinTimeEstimateInSeconds = 5;
  std::int32_t GamesToAverageMDDA = 5;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;

  static void Describe(platform::Description<DynamicDifficultyConfig>& type);
};

}  // namespace engine
