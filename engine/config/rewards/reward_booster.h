#pragma once

#include "engine/foundations/assert_tool.h"
#include "engine/model/enumerations/reward_types.h"
#include "platform/core/described.h"
#include "platform/core/ordered_map.h"

namespace engine {

// While the player's reward booster is active, runs pay more. It is not related to the boosters of symbols.
class InGameBoosterConfig final : public platform::Object, public IGameIntegrityTestable {
 public:
  // Content can only add types to these two.
  platform::OrderedSet<RewardType> RewardToMultiply{RewardType::HardCurrency, RewardType::SoftCurrency};
  std::int32_t Multiplier = 0;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<InGameBoosterConfig>& type);
};

}  // namespace engine
