/*
 * Checks the settings of the advert offers that follow a pick and lists their fields for content.
 * The rules that both kinds of offer share are in the base class. The upgrade offer adds nothing
 * to them, while the boost offer adds a weighted list of rarities with its own defaults and
 * checks.
 */
#include "engine/config/pickers/post_picker_offers.h"

#include "platform/core/description.h"

namespace engine {

using platform::Description;
using platform::Make;
using platform::Object;
using platform::Ptr;

void BasePostPickerRvOfferConfig::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object>) const {
  assert.IsTrue(MinStageForOffer > 0, "[PostPickerRvOfferConfig] MinStageForOffer > 0", nullptr);
  assert.IsTrue(MinWorldForOffer > 0, "[PostPickerRvOfferConfig] MinWorldForOffer > 0", nullptr);
  assert.IsTrue(OfferDisplayChance >= 0, "[PostPickerRvOfferConfig] OfferDisplayChance >= 0", nullptr);
  assert.IsTrue(OfferDisplayChance <= 1, "[PostPickerRvOfferConfig] OfferDisplayChance <= 1", nullptr);
  // An offer without a cooldown is valid. Checks that don't concern the cooldown must stay above
  // this line, or they would be skipped for such offers.
  if (!CooldownBetweenOffers) return;
  assert.IsTrue(CooldownBetweenOffers->TotalSeconds() > 0, "[PostPickerRvOfferConfig] CooldownBetweenOffers > 0",
                nullptr);
  // The limit itself is excluded: 23 hours pass, 24 hours fail.
  assert.IsTrue(CooldownBetweenOffers->TotalHours() < 24, "[PostPickerRvOfferConfig] CooldownBetweenOffers < 24 hours",
                nullptr);
}

// The base has no content name of its own. The derived types take over these members through Base.
void BasePostPickerRvOfferConfig::Describe(Description<BasePostPickerRvOfferConfig>& type) {
  type.Member<&BasePostPickerRvOfferConfig::CooldownBetweenOffers>("CooldownBetweenOffers")
      .Member<&BasePostPickerRvOfferConfig::MinStageForOffer>("MinStageForOffer")
      .Member<&BasePostPickerRvOfferConfig::MinWorldForOffer>("MinWorldForOffer")
      .Member<&BasePostPickerRvOfferConfig::MinRarityForOffer>("MinRarityForOffer")
      .Member<&BasePostPickerRvOfferConfig::OfferDisplayChance>("OfferDisplayChance");
}

void PostPickerUpgradeRvOfferConfig::Describe(Description<PostPickerUpgradeRvOfferConfig>& type) {
  type.Named("Varnhold.Core.Data.Metadata.Config.Picker.PostPickerRvOffers.PostPickerUpgradeRvOfferConfig",
             "Varnhold.Core.Data")
      .Base<BasePostPickerRvOfferConfig>();
}

PostPickerBoostRvOfferConfig::PostPickerBoostRvOfferConfig() {
  using enum RarityType;
  using Option = WeightedChance<RarityType>;
  // These are relative weights, not percentages. They add up to 111.1, so Common has a chance of
  // about 90% and Legendary of about 0.09%.
  BoostRarityChances = {Make<Option>(100.0f, Common), Make<Option>(10.0f, Rare), Make<Option>(1.0f, Epic),
                        Make<Option>(0.1f, Legendary)};
}

void PostPickerBoostRvOfferConfig::AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                                                       Ptr<const Object> source) const {
  // This override replaces the base check, so the shared rules are tested only because of this
  // call.
  BasePostPickerRvOfferConfig::AssertSetupValidity(assert, container, source);
  // An empty list needs its own check, because it would pass the one for duplicates with 0 == 0.
  assert.IsFalse(BoostRarityChances.empty(), "[PostPickerBoostRvOfferConfig] BoostRarityChances.Length > 0", nullptr);
  // The set keeps each rarity once, so duplicates make it smaller than the list: Common, Rare,
  // Rare gives 2 instead of 3.
  platform::OrderedSet<RarityType> rarities;
  for (const auto& option : BoostRarityChances) {
    assert.IsNotNull(option, "[PostPickerBoostRvOfferConfig] BoostRarityChances != null", nullptr);
    rarities.Add(option->Result);
  }
  assert.IsTrue(rarities.Count() == BoostRarityChances.size(),
                "[PostPickerBoostRvOfferConfig] BoostRarityChances has duplicate rarities", nullptr);
}

void PostPickerBoostRvOfferConfig::Describe(Description<PostPickerBoostRvOfferConfig>& type) {
  type.Named("Varnhold.Core.Data.Metadata.Config.Picker.PostPickerRvOffers.PostPickerBoostRvOfferConfig",
             "Varnhold.Core.Data")
      .Base<BasePostPickerRvOfferConfig>()
      .ReplacedMember<&PostPickerBoostRvOfferConfig::BoostRarityChances>("BoostRarityChances");
}

}  // namespace engine
