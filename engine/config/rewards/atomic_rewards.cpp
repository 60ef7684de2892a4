/*
 * Turns configured rewards into the DTOs that are given out, and checks and registers their
 * configuration. Rewards with an amount ask their value provider for it on each call, so two calls
 * with different contexts can give different amounts. The booster and relic rewards ignore the
 * context and pass on what content has set. Each CreateConcreteRewards here returns a list with
 * exactly one DTO, extended with an id, a duration or relic data where an amount alone does not
 * say enough.
 */
#include "engine/config/rewards/atomic_rewards.h"

#include <cmath>

#include "engine/config/game_metadata_controller.h"
#include "engine/contracts/scratch_context.h"
#include "engine/foundations/game_container.h"
#include "platform/core/description.h"

namespace engine {

using platform::Description;
using platform::Make;
using platform::Object;
using platform::Ptr;

// The provider gets a scratch context made from the game context, unlike the season currency and
// chest rewards, which pass the game context on as it is. Amounts that rely on what a spin offers
// need this step.
ConcreteRewards PlayerMetaCurrencyRewardLogic::CreateConcreteRewards(const IGameContext& context) const {
  return {Make<RewardDTO>(RewardData.RewardType(), RewardData.ValueProvider->Get(CreateScratchContext(context)))};
}

ConcreteRewards PlayerSeasonPassCurrencyRewardLogic::CreateConcreteRewards(const IGameContext& context) const {
  return {Make<RewardDTO>(RewardData.RewardType(), RewardData.ValueProvider->Get(context))};
}

// The amount is the number of chests, and the chest id travels with it in the extended DTO,
// because the reward type is the same for all chests.
ConcreteRewards RelicChestRewardLogic::CreateConcreteRewards(const IGameContext& context) const {
  return {Make<ExtendedRewardDTO<platform::Guid>>(RewardData.RewardType(), RewardData.ValueProvider->Get(context),
                                                  RewardData.ChestId)};
}

// The amount is fixed at 1; what content sets is the duration, which goes along as the extra data.
ConcreteRewards ProgressionBoosterRewardLogic::CreateConcreteRewards(const IGameContext&) const {
  return {Make<ExtendedRewardDTO<platform::TimeSpan>>(RewardType::InGameResourceGainBooster, 1,
                                                      RewardData.BoosterDuration)};
}

ConcreteRewards RelicInstanceRewardLogic::CreateConcreteRewards(const IGameContext&) const {
  return {Make<ExtendedRewardDTO<RelicInstanceRewardData>>(RewardType::Relic, Amount, Data)};
}

// Reward data without an override of its own, such as that of the two currencies, is checked by
// this method alone. The provider must be present because CreateConcreteRewards calls it without a
// test for null.
void BasePlayerQuantitativeRewardData::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                           Ptr<const Object> source) const {
  assert.IsNotNull(ValueProvider, "Null value provider", source);
  assert.AssertIntegrity(ValueProvider, source, true);
}

void RelicChestRewardData::AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                                               Ptr<const Object> source) const {
  // The override replaces the base check, so it has to call it; otherwise a chest reward without a
  // value provider would go unnoticed.
  BasePlayerQuantitativeRewardData::AssertSetupValidity(assert, container, source);
  assert.IsNotNull(container.GetInstance<GameMetadataController>().GetRelicChestById(ChestId),
                   "ChestId " + ChestId.ToString() + " is not found", nullptr);
}

// Both conditions are needed. 45 minutes leaves a remainder of 0 and passes, and 50 leaves 5 and
// fails. 0 and -15 also leave no remainder, so only the second condition refuses them.
void ProgressionBoosterRewardLogic::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object>) const {
  const double minutes = RewardData.BoosterDuration.TotalMinutes();
  assert.IsTrue(std::fmod(minutes, 15) == 0, "EndlessEnergyDuration total minutes should be multiple of 15", nullptr);
  assert.IsTrue(minutes > 0, "EndlessEnergyDuration total minutes should be bigger then 0", nullptr);
}

void RelicInstanceRewardLogic::AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                                                   Ptr<const Object> source) const {
  // An empty id gets its own message, apart from the one for an id that is set but unknown to the
  // game metadata.
  assert.IsFalse(Data.TypeId.IsEmpty(), "TypeId is empty", source);
  assert.IsTrue(Amount >= 1, "Amount is less than 1", source);
  assert.IsNotNull(container.GetInstance<GameMetadataController>().GetRelicById(Data.TypeId),
                   "can't find equipment with id: " + Data.TypeId.ToString(), source);
}

// Registers no type name, as this struct is only a base. The derived data types take over
// ValueProvider through their Base call.
void BasePlayerQuantitativeRewardData::Describe(Description<BasePlayerQuantitativeRewardData>& type) {
  type.Member<&BasePlayerQuantitativeRewardData::ValueProvider>("ValueProvider");
}

void PlayerMetaCurrencyRewardData::Describe(Description<PlayerMetaCurrencyRewardData>& type) {
  type.Named("Varnhold.Core.Data.Metadata.Rewards.Atomic.PlayerMetaCurrencyRewardData", "Varnhold.Core.Data")
      .Base<BasePlayerQuantitativeRewardData>()
      .Member<&PlayerMetaCurrencyRewardData::Type>("Type");
}

void PlayerSeasonPassCurrencyRewardData::Describe(Description<PlayerSeasonPassCurrencyRewardData>& type) {
  type.Named("Varnhold.Core.Data.Metadata.Rewards.Atomic.PlayerSeasonPassCurrencyRewardData", "Varnhold.Core.Data")
      .Base<BasePlayerQuantitativeRewardData>();
}

void RelicChestRewardData::Describe(Description<RelicChestRewardData>& type) {
  type.Named("Varnhold.Core.Data.Metadata.Rewards.Atomic.Relic.RelicChestRewardData", "Varnhold.Core.Data")
      .Base<BasePlayerQuantitativeRewardData>()
      .Member<&RelicChestRewardData::ChestId>("ChestId");
}

void BoosterRewardData::Describe(Description<BoosterRewardData>& type) {
  type.Named("Varnhold.Core.Data.Metadata.Rewards.Atomic.BoosterRewardData", "Varnhold.Core.Data")
      .Member<&BoosterRewardData::BoosterDuration>("BoosterDuration");
}

// RewardData is declared in the template base, which has no Describe, so each logic class built on
// it registers the field itself.
void PlayerMetaCurrencyRewardLogic::Describe(Description<PlayerMetaCurrencyRewardLogic>& type) {
  type.Named("Varnhold.GameLogic.Logic.Rewards.PlayerMetaCurrencyRewardLogic", "Varnhold.GameLogic")
      .Member<&PlayerMetaCurrencyRewardLogic::RewardData>("RewardData");
}

void PlayerSeasonPassCurrencyRewardLogic::Describe(Description<PlayerSeasonPassCurrencyRewardLogic>& type) {
  type.Named("Varnhold.GameLogic.Logic.Rewards.PlayerSeasonPassCurrencyRewardLogic", "Varnhold.GameLogic")
      .Member<&PlayerSeasonPassCurrencyRewardLogic::RewardData>("RewardData");
}

void RelicChestRewardLogic::Describe(Description<RelicChestRewardLogic>& type) {
  type.Named("Varnhold.GameLogic.Logic.Rewards.RelicChestRewardLogic", "Varnhold.GameLogic")
      .Member<&RelicChestRewardLogic::RewardData>("RewardData");
}

void ProgressionBoosterRewardLogic::Describe(Description<ProgressionBoosterRewardLogic>& type) {
  type.Named("Varnhold.GameLogic.Logic.Rewards.ProgressionBoosterRewardLogic", "Varnhold.GameLogic")
      .Member<&ProgressionBoosterRewardLogic::RewardData>("RewardData");
}

void RelicInstanceRewardLogic::Describe(Description<RelicInstanceRewardLogic>& type) {
  type.Named("Varnhold.GameLogic.Logic.Rewards.RelicInstanceRewardLogic", "Varnhold.GameLogic")
      .Member<&RelicInstanceRewardLogic::Data>("Data")
      .Member<&RelicInstanceRewardLogic::Amount>("Amount");
}

// The template has no general Describe, because each kind of reward needs a name of its own. A
// further alias of RemoveAdsLogic needs another specialization like these two, with a declaration
// in the header.
template <>
void RemoveInterstitialAdsRewardLogic::Describe(Description<RemoveInterstitialAdsRewardLogic>& type) {
  type.Named("Varnhold.GameLogic.Logic.Rewards.RemoveInterstitialAdsRewardLogic", "Varnhold.GameLogic");
}

template <>
void RemoveRewardAdsLogic::Describe(Description<RemoveRewardAdsLogic>& type) {
  type.Named("Varnhold.GameLogic.Logic.Rewards.RemoveRewardAdsLogic", "Varnhold.GameLogic");
}

}  // namespace engine
