#pragma once

#include "engine/foundations/assert_tool.h"
#include "engine/model/enumerations/reward_types.h"
#include "platform/core/described.h"
#include "platform/core/ordered_map.h"

namespace engine {

// While the player's reward booster lasts, runs pay more. It has nothing to do with the boosters of symbols.
class InGameBoosterConfig final : public platform::Object, public IGameIntegrityTestable {
 public:
  // Content adds to these two.
  platform::OrderedSet<RewardType> RewardToMultiply{RewardType::HardCurrency, RewardType::SoftCurrency};
  std::int32_t Multiplier = 0;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<InGameBoosterConfig>& type);
};

}  // namespace engine
