/*
 * Checks the content of a revive reward and describes the revive offer to the platform. An offer
 * holds two rewards of the same type, and the check runs on each reward by itself.
 */
#include "engine/model/run/revive.h"

#include "platform/core/description.h"

namespace engine {

// An amount of 0 fails just like a negative one. An empty ResourcesToAdd passes, so a reward may
// consist of spins alone, and the guaranteed rarity is optional and not checked.
void ReviveRewardData::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                           platform::Ptr<const platform::Object> source) const {
  assert.IsTrue(AmountOfSpins > 0, "AmountOfSpins > 0", source);
  for (const auto& [resource, amount] : ResourcesToAdd) {
    assert.IsTrue(amount > 0, platform::ToString(resource) + " > 0", source);
  }
}

void ReviveRewardData::Describe(platform::Description<ReviveRewardData>& type) {
  type.Named("Varnhold.Core.Data.Contracts.DTO.ReviveRewardData", "Varnhold.Core.Data")
      .Member<&ReviveRewardData::AmountOfSpins>("AmountOfSpins")
      .Member<&ReviveRewardData::GuaranteedRarityType>("GuaranteedRarityType")
      .Member<&ReviveRewardData::ResourcesToAdd>("ResourcesToAdd");
}

// Both rewards have the same type, so only their names tell them apart. Inside this struct,
// ReviveRewardData means the field and hides the type.
void ReviveData::Describe(platform::Description<ReviveData>& type) {
  type.Named("Varnhold.Core.Data.Contracts.DTO.ReviveData", "Varnhold.Core.Data")
      .Member<&ReviveData::GemPrice>("GemPrice")
      .Member<&ReviveData::ReviveRewardData>("ReviveRewardData")
      .Member<&ReviveData::ReviveRewardDataFromAd>("ReviveRewardDataFromAd")
      .Member<&ReviveData::IsAdReviveAvailable>("IsAdReviveAvailable");
}

}  // namespace engine
