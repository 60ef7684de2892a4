/*
 * Checks that the reward booster has a positive multiplier and at least one reward type to
 * multiply, and registers both fields by name.
 */
#include "engine/config/rewards/reward_booster.h"

#include "platform/core/description.h"

namespace engine {

using platform::Description;
using platform::Object;
using platform::Ptr;

void InGameBoosterConfig::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object>) const {
  // For a whole number this is the same as at least 1. The default of 0 fails, so content has to
  // set it.
  assert.IsTrue(Multiplier > 0, "[ProgressionBoosterConfig] Multiplier >= 1", nullptr);
  assert.IsNotNullOrEmpty(RewardToMultiply, "Cannot be null", nullptr);
}

void InGameBoosterConfig::Describe(Description<InGameBoosterConfig>& type) {
  type.Named("Varnhold.Core.Data.Metadata.InGameBoosterConfig", "Varnhold.Core.Data")
      .Member<&InGameBoosterConfig::RewardToMultiply>("RewardToMultiply")
      .Member<&InGameBoosterConfig::Multiplier>("Multiplier");
}

}  // namespace engine
