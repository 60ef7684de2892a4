/*
 * Builds the offer for the next revive from one entry, picked by the revive count, which supplies
 * the gem price and the advert flag, and from two rewards that stay the same whatever the count.
 * The setup checks start at the config and hand its entries and rewards to the assert tool, while
 * an entry checks its own price.
 */
#include "engine/config/run/revive_config.h"

#include "platform/core/description.h"

namespace engine {

using platform::Object;
using platform::Ptr;

// Starting amounts: 6 spins for the ordinary revive and 3 for the one through an advert. Both
// fields have the same type, so the difference has to be set here.
ReviveConfig::ReviveConfig() {
  ReviveRewardData.AmountOfSpins = 6;
  ReviveRewardDataFromAd.AmountOfSpins = 3;
}

std::optional<ReviveData> ReviveConfig::GetOffer(std::int32_t reviveCount) const {
  // A missing table and a missing entry both end as null here, so a config without entries makes
  // no offer.
  const Ptr<const ReviveConfigEntry> entry = ReviveEntries ? ReviveEntries->GetValue(reviveCount) : nullptr;
  if (!entry) return std::nullopt;
  // The advert reward is filled in even when the entry does not allow adverts, so callers must go
  // by the flag and not by the reward.
  return ReviveData{entry->GemPrice, ReviveRewardData, ReviveRewardDataFromAd, entry->IsAdReviveAvailable};
}

void ReviveConfigEntry::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object>) const {
  // A price of 0 fails, so no entry can offer a free revive.
  assert.IsTrue(GemPrice > 0, "GemPrice > 0", nullptr);
}

void ReviveConfig::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object> source) const {
  assert.AssertIntegrity(ReviveEntries, this, false);
  assert.AssertIntegrity(ReviveRewardData, source, false);
  assert.AssertIntegrity(ReviveRewardDataFromAd, source, false);
}

void ReviveConfigEntry::Describe(platform::Description<ReviveConfigEntry>& type) {
  type.Named("Varnhold.Core.Data.Metadata.ReviveConfigEntry", "Varnhold.Core.Data")
      .Member<&ReviveConfigEntry::GemPrice>("GemPrice")
      .Member<&ReviveConfigEntry::IsAdReviveAvailable>("IsAdReviveAvailable");
}

void EscalatingReviveConfig::Describe(platform::Description<EscalatingReviveConfig>& type) {
  // Adds no members of its own; the entries are described by the base.
  type.Named("Varnhold.Core.Data.Metadata.Types.EscalatingReviveConfig", "Varnhold.Core.Data")
      .Base<EscalatingParam<ReviveConfigEntry>>();
}

void ReviveConfig::Describe(platform::Description<ReviveConfig>& type) {
  type.Named("Varnhold.Core.Data.Metadata.ReviveConfig", "Varnhold.Core.Data")
      .Member<&ReviveConfig::ReviveEntries>("ReviveEntries")
      .Member<&ReviveConfig::ReviveRewardData>("ReviveRewardData")
      .Member<&ReviveConfig::ReviveRewardDataFromAd>("ReviveRewardDataFromAd");
}

}  // namespace engine
