/*
 * Works out which stakes a player can choose from the spins of the stage and the spins left, and
 * checks the limits that this depends on.
 */
#include "engine/config/run/spin_investment_config.h"

#include <algorithm>
#include <numeric>

#include "platform/core/description.h"

namespace engine {

using platform::Object;
using platform::Ptr;

std::vector<std::int32_t> SpinInvestmentConfig::GetOptions(std::int32_t stageSpins, std::int32_t remainingSpins) const {
  // Avoids a division by zero below. The ratio is 0 until it is configured, and then a stake of 1
  // is the sole choice.
  if (SpinsToInvestmentIncreaseRatio <= 0) return {1};
  // The smallest of three limits wins. With a maximum of 5, a ratio of 6, 20 stage spins and 4
  // left, it is min(5, 20 / 6 = 3, 4) = 3, so the stakes are 1, 2 and 3.
  const std::int32_t highest = std::min({MaxInvestment, stageSpins / SpinsToInvestmentIncreaseRatio, remainingSpins});
  // Keeps the stake of 1 even when no spins are left, and stops a negative limit from becoming a
  // huge size in the cast.
  std::vector<std::int32_t> options(static_cast<std::size_t>(std::max(1, highest)));
  std::iota(options.begin(), options.end(), 1);
  return options;
}

void SpinInvestmentConfig::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object> source) const {
  // Both numbers default to 0, so a config that leaves either one out fails here.
  assert.IsTrue(MaxInvestment > 0, "[SpinInvestmentConfig] MaxInvestment has to be > 0", source);
  assert.IsTrue(SpinsToInvestmentIncreaseRatio > 0,
                "[SpinInvestmentConfig] SpinToInvestmentIncreaseRatio has to be > 0", source);
  assert.AssertIntegrity(ContentLocker, source, false);
}

void SpinInvestmentConfig::Describe(platform::Description<SpinInvestmentConfig>& type) {
  type.Named("Varnhold.Core.Data.Metadata.SpinInvestmentConfig", "Varnhold.Core.Data")
      .Member<&SpinInvestmentConfig::ContentLocker>("ContentLocker")
      .Member<&SpinInvestmentConfig::MaxInvestment>("MaxInvestment")
      .Member<&SpinInvestmentConfig::SpinsToInvestmentIncreaseRatio>("SpinsToInvestmentIncreaseRatio");
}

}  // namespace engine
