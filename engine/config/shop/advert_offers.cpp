/*
 * Checks the limits and thresholds for rewarded adverts and describes their types to the platform.
 * The in-game config hands its two token configs to the assert tool, and a token config runs the
 * base check of the daily limit before its own. Since a limit can be absent, each check tests for
 * its presence before it reads the value.
 */
#include "engine/config/shop/advert_offers.h"

#include "engine/model/lockers/content_locker.h"
#include "platform/core/description.h"

namespace engine {

using platform::Description;
using platform::Object;
using platform::Ptr;

void RvConfig::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object>) const {
  // An absent limit passes, and so does 0, which a count of 0 has already reached, so that no
  // advert is left for the day.
  assert.IsTrue(!MaxRvsInADay || *MaxRvsInADay >= 0, "[RvConfig] MaxRvsInADay >= 0", nullptr);
}

void TokenRvConfig::AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                                        Ptr<const Object> source) const {
  // The override replaces the base check, so it has to be called by name or the daily limit's own
  // range would go unchecked.
  RvConfig::AssertSetupValidity(assert, container, source);
  assert.AssertIntegrity(ContentLocker, source, false);
  assert.IsTrue(!MaxRvsInARun || *MaxRvsInARun >= 0, "[TokenRvConfig] MaxRvsInARun >= 0", nullptr);
  // A daily limit needs a limit per run that is no higher. A day of 5 with a run of 3 passes; a
  // day of 2 with a run of 3 fails, and so does a day of 5 with no run limit. Without a daily
  // limit, the run limit is free.
  assert.IsTrue(!MaxRvsInADay || (MaxRvsInARun && *MaxRvsInADay >= *MaxRvsInARun),
                "[TokenRvConfig] MaxRvsInADay >= MaxRvsInARun", nullptr);
  assert.IsTrue(MinStagesCompletedForEligibility >= 0, "[TokenRvConfig] MinStagesCompletedForEligibility >= 0",
                nullptr);
  assert.IsTrue(MinTokensUsedForEligibility >= 0, "[TokenRvConfig] MinTokensUsedForEligibility >= 0", nullptr);
  // The thresholds above may stay at 0, but this amount may not, so it has to be configured.
  assert.IsTrue(TokensRewardAmount > 0, "[TokenRvConfig] TokensRewards >= 1", nullptr);
}

void InGameRvConfig::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object> source) const {
  assert.AssertIntegrity(RemoveTokenRvConfig, source, false);
  assert.AssertIntegrity(RerollTokenRvConfig, source, false);
}

// Registers no type name, unlike the other types here; the daily limit is described as part of
// TokenRvConfig through its base.
void RvConfig::Describe(Description<RvConfig>& type) { type.Member<&RvConfig::MaxRvsInADay>("MaxRvsInADay"); }

void TokenRvConfig::Describe(Description<TokenRvConfig>& type) {
  type.Named("Varnhold.Core.Data.Metadata.Types.InGameRvConfig.TokenRvConfig", "Varnhold.Core.Data")
      .Base<RvConfig>()
      .Member<&TokenRvConfig::MaxRvsInARun>("MaxRvsInARun")
      .Member<&TokenRvConfig::ContentLocker>("ContentLocker")
      .Member<&TokenRvConfig::MinStagesCompletedForEligibility>("MinStagesCompletedForEligibility")
      .Member<&TokenRvConfig::MinTokensUsedForEligibility>("MinTokensUsedForEligibility")
      .Member<&TokenRvConfig::TokensRewardAmount>("TokensRewardAmount");
}

void InGameRvConfig::Describe(Description<InGameRvConfig>& type) {
  type.Named("Varnhold.Core.Data.Metadata.Types.InGameRvConfig.InGameRvConfig", "Varnhold.Core.Data")
      .Member<&InGameRvConfig::RemoveTokenRvConfig>("RemoveTokenRvConfig")
      .Member<&InGameRvConfig::RerollTokenRvConfig>("RerollTokenRvConfig");
}

}  // namespace engine
