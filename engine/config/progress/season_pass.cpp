/*
 * Checks the season pass content and registers its types and fields under fixed names. The checks
 * follow the nesting of the data: a season checks its own length and hands its milestones and
 * vault converter to the assert tool, and each of those types has its own rules. The config does
 * not contain seasons but lists their ids, so its check looks up each id in the game metadata and
 * requires only that it exists there.
 */
#include "engine/config/progress/season_pass.h"

#include <fmt/format.h>

#include "engine/config/game_metadata_controller.h"
#include "engine/foundations/game_container.h"
#include "platform/core/description.h"

namespace engine {

using platform::Ptr;

void MilestoneMetadata::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                            Ptr<const platform::Object> source) const {
  // A target of 0 is accepted. Since targets count from the previous milestone, 100, 0 and 50 put
  // the milestones at 100, 100 and 150 in total.
  assert.IsTrue(CurrencyTargetToComplete >= 0, "CurrencyTarget >= 0", source);
  assert.AssertIntegrity(FreeTierReward, source, false);
  assert.AssertIntegrity(PaidTierReward, source, false);
}

// Both numbers must be above zero, and both default to 0, so content has to set them. With a step
// of 10 that pays 3 gems, 25 in the vault makes two whole steps and gives 6 gems; the remaining 5
// give nothing.
void VaultStepCurrencyConverter::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                     Ptr<const platform::Object> source) const {
  assert.IsTrue(StepSize > 0, "VaultCurrency > 0", source);
  assert.IsTrue(HardCurrencyPerStep > 0, "HardCurrency > 0", source);
}

void SeasonPassMetadata::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                             Ptr<const platform::Object> source) const {
  assert.IsNotNullOrEmpty(Milestones, "Cannot be null", source);
  assert.AssertIntegrity(Milestones, source, false);
  assert.IsTrue(SeasonLengthInDays > 0, "SeasonLengthInDays > 0", source);
  // Inside this class the name means the field and not the type of the same name, which is why the
  // header declares the field with the engine:: prefix.
  assert.AssertIntegrity(VaultStepCurrencyConverter, source, false);
}

void SeasonPassConfig::AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                                           Ptr<const platform::Object> source) const {
  // A default TimeSpan is zero, so zero passes and only negative times fail.
  assert.IsTrue(MinTimeLeftToPurchase >= platform::TimeSpan(), "MinTimeLeftToPurchase can't be negative", source);
  // Only the amounts are checked, not the stage numbers. An entry of 0 for stage 5 fails with a
  // message that names stage 5, while an empty map passes.
  for (const auto& [stages, amount] : SeasonPassCurrencyRewardsAtStages) {
    assert.IsTrue(
        amount > 0,
        fmt::format("[SeasonPassConfig] at stage completion {} amount of medals is not bigger then 0", stages), source);
  }
  assert.AssertIntegrity(LockCondition, source, false);
  assert.IsTrue(AdditionalMaxEnergyForPremiumUsers >= 0, "AdditionalMaxEnergyForPremiumUsers >= 0", source);
  assert.IsTrue(VaultCurrencyMaxLimit >= 0, "VaultMaxMedals >= 0", source);
  assert.IsNotNullOrEmpty(SeasonPasses, "Cannot be null", source);
  // The container must be able to supply the metadata controller by the time this check runs,
  // because the seasons are found through it.
  const auto& content = container.GetInstance<GameMetadataController>();
  for (const platform::Guid& id : SeasonPasses) {
    // An id that is listed twice passes, as each entry is looked up without regard to the others.
    assert.IsNotNull(content.GetSeasonPassById(id), "can't find season Pass with Id: " + id.ToString(), source);
  }
}

void MilestoneMetadata::Describe(platform::Description<MilestoneMetadata>& type) {
  type.Named("Varnhold.Core.Data.Metadata.SeasonPass.MilestoneMetadata", "Varnhold.Core.Data")
      .Member<&MilestoneMetadata::CurrencyTargetToComplete>("CurrencyTargetToComplete")
      .Member<&MilestoneMetadata::FreeTierReward>("FreeTierReward")
      .Member<&MilestoneMetadata::PaidTierReward>("PaidTierReward");
}

void VaultStepCurrencyConverter::Describe(platform::Description<VaultStepCurrencyConverter>& type) {
  type.Named("Varnhold.Core.Data.Metadata.SeasonPass.VaultStepCurrencyConverter", "Varnhold.Core.Data")
      .Member<&VaultStepCurrencyConverter::StepSize>("StepSize")
      .Member<&VaultStepCurrencyConverter::HardCurrencyPerStep>("HardCurrencyPerStep");
}

// Id is inherited and not declared in the season class, but it is registered here along with the
// season's own fields.
void SeasonPassMetadata::Describe(platform::Description<SeasonPassMetadata>& type) {
  type.Named("Varnhold.Core.Data.Metadata.SeasonPass.SeasonPassMetadata", "Varnhold.Core.Data")
      .Member<&SeasonPassMetadata::Id>("Id")
      .Member<&SeasonPassMetadata::Milestones>("Milestones")
      .Member<&SeasonPassMetadata::SeasonLengthInDays>("SeasonLengthInDays")
      .Member<&SeasonPassMetadata::VaultStepCurrencyConverter>("VaultStepCurrencyConverter");
}

void SeasonPassConfig::Describe(platform::Description<SeasonPassConfig>& type) {
  type.Named("Varnhold.Core.Data.Metadata.SeasonPass.SeasonPassConfig", "Varnhold.Core.Data")
      .Member<&SeasonPassConfig::MinTimeLeftToPurchase>("MinTimeLeftToPurchase")
      .Member<&SeasonPassConfig::SeasonPassCurrencyRewardsAtStages>("SeasonPassCurrencyRewardsAtStages")
      .Member<&SeasonPassConfig::LockCondition>("LockCondition")
      .Member<&SeasonPassConfig::AdditionalMaxEnergyForPremiumUsers>("AdditionalMaxEnergyForPremiumUsers")
      .Member<&SeasonPassConfig::VaultCurrencyMaxLimit>("VaultCurrencyMaxLimit")
      .Member<&SeasonPassConfig::SeasonPasses>("SeasonPasses");
}

}  // namespace engine
