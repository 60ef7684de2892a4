/*
 * Checks the numbers that steer dynamic difficulty and binds the settings to their names in
 * content. DynamicDifficultyConfig holds the score selector's settings as a part, and hands that
 * part over for its own check before it tests its own fields. The two Describe methods pair fields
 * with names, one for the part and one for the whole. Nothing here changes a setting or computes a
 * difficulty.
 */
#include "engine/config/run/dynamic_difficulty_config.h"

#include "platform/core/description.h"

namespace engine {

// Each rule looks at one field alone, so a change to one setting can't break the rule of another.
// A NaN in a float field fails, because ordered comparisons with NaN are false.
void DynamicDifficultyConfig::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                  platform::Ptr<const platform::Object> source) const {
  // Puts the class name before the rule and reports against the same source. It captures by
  // reference, so it may only be used while this method runs.
  const auto require = [&](bool holds, const char* rule) {
    assert.IsTrue(holds, std::string("[DynamicDifficultyConfig] ") + rule, source);
  };
  assert.AssertIntegrity(ScoreSelectorConfig, source, false);
  require(AmountOfSpinsToAverage > 0, "AmountOfSpinsToAverage >= 1");
  // The field is a whole number, so its default of 2 is the lowest value that passes.
  require(MaxStageDifficultyModifer > 1, "MaxStageDifficultyModifer > 1");
  // An absent value passes, but a stored 0 fails. The test for absence must come first, because it
  // keeps the dereference away from an empty optional.
  require(!AmountOfSpinSimulations || *AmountOfSpinSimulations > 0,
          "AmountOfSpinSimulations == null || AmountOfSpinSimulations > 0");
  require(DefaultWorldTargetTime > platform::TimeSpan(), "DefaultWorldTargetTime > TimeSpan.Zero");
  // Both ends are excluded: the default 0.25 passes, while 0 and 0.4 fail.
  require(BaseStep > 0 && BaseStep < .4f, "BaseStep > 0 && BaseStep < .4f");
  require(MinStep > 0 && MinStep < .2f, "MinStep > 0 && MinStep < .2f");
  require(MinTarget >= 0 && MinTarget < .5f, "MinTarget >= 0 && MinTarget < .5f");
  require(VolatilityAmplitude >= 0 && VolatilityAmplitude < 10, "VolatilityAmplitude >= 0 && VolatilityAmplitude < 10");
  require(AverageTimeBuffer >= 0 && AverageTimeBuffer < 5, "AverageTimeBuffer >= 0 && AverageTimeBuffer < 5");
  require(MaxTargetOverflow >= 0, "MaxTargetOverflow >= 0");
  require(PerformanceMultiplier > 0 && PerformanceMultiplier < 3,
          "PerformanceMultiplier > 0 && PerformanceMultiplier < 3");
  // The check accepts more than its message says.
  require(SpinTimeEstimateInSeconds > 0 && SpinTimeEstimateInSeconds < 30,
          "SpinTimeEstimateInSeconds > 0 && SpinTimeEstimateInSeconds < 10");
  require(GamesToAverageMDDA > 0, "GamesToAverageMDDA > 0");
  // Together with the next rule this gives a range above 0 and up to 1 inclusive, so the factor
  // can reduce luck or keep it, but not remove or raise it.
  require(LowestLuckModifierDifficultyMultiplier > 0, "LowestLuckModifierDifficultyMultiplier > 0");
  require(LowestLuckModifierDifficultyMultiplier <= 1, "LowestLuckModifierDifficultyMultiplier <= 1");
  // The limit exists because each seed needs memory, and time before each spin.
  require(AmountOfSpinSimulations.value_or(0) <= 100'000, "AmountOfSpinSimulations <= 100000");
  // The limit exists because every saved run contains this many numbers.
  require(AmountOfSpinsToAverage <= 1000, "AmountOfSpinsToAverage <= 1000");
}

void DynamicDifficultyScoreSelectorConfig::Describe(platform::Description<DynamicDifficultyScoreSelectorConfig>& type) {
  using Config = DynamicDifficultyScoreSelectorConfig;
  type.Named("Varnhold.Core.Data.Metadata.DynamicDifficulty.DynamicDifficultyScoreSelectorConfig", "Varnhold.Core.Data")
      .Member<&Config::MinRatioWhenNotMissingCoins>("MinRatioWhenNotMissingCoins")
      .Member<&Config::MultWhenNotMissingCoinsEasy>("MultWhenNotMissingCoinsEasy")
      .Member<&Config::MultWhenNotMissingCoinsHard>("MultWhenNotMissingCoinsHard")
      .Member<&Config::MultWhenMissingCoinsHard>("MultWhenMissingCoinsHard")
      .Member<&Config::MinRatioWhenMissingCoins>("MinRatioWhenMissingCoins");
}

void DynamicDifficultyConfig::Describe(platform::Description<DynamicDifficultyConfig>& type) {
  using Config = DynamicDifficultyConfig;
  // ScoreSelectorConfig is bound as a single member; its own fields are bound by the Describe
  // method above.
  type.Named("Varnhold.Core.Data.Metadata.DynamicDifficulty.DynamicDifficultyConfig", "Varnhold.Core.Data")
      .Member<&Config::AmountOfSpinSimulations>("AmountOfSpinSimulations")
      .Member<&Config::LowestLuckModifierDifficultyMultiplier>("LowestLuckModifierDifficultyMultiplier")
      .Member<&Config::AmountOfSpinsToAverage>("AmountOfSpinsToAverage")
      .Member<&Config::DefaultWorldTargetTime>("DefaultWorldTargetTime")
      .Member<&Config::MaxStageDifficultyModifer>("MaxStageDifficultyModifer")
      .Member<&Config::BaseStep>("BaseStep")
      .Member<&Config::MinStep>("MinStep")
      .Member<&Config::MinTarget>("MinTarget")
      .Member<&Config::VolatilityAmplitude>("VolatilityAmplitude")
      .Member<&Config::AverageTimeBuffer>("AverageTimeBuffer")
      .Member<&Config::MaxTargetOverflow>("MaxTargetOverflow")
      .Member<&Config::PerformanceMultiplier>("PerformanceMultiplier")
      .Member<&Config::SpinTimeEstimateInSeconds>("SpinTimeEstimateInSeconds")
      .Member<&Config::GamesToAverageMDDA>("GamesToAverageMDDA")
      .Member<&Config::ScoreSelectorConfig>("ScoreSelectorConfig");
}

}  // namespace engine
