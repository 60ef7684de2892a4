#pragma once

#include <cstdint>
#include <vector>

#include "engine/model/lockers/content_locker.h"
#include "platform/core/described.h"

namespace engine {

// Determines how many spins a player may stake on one spin.
class SpinInvestmentConfig final : public platform::Object, public IGameIntegrityTestable {
 public:
  platform::Ref<const IContentLocker> ContentLocker;
  std::int32_t MaxInvestment = 0;
  // The highest stake grows by one for each time that the stage has this many spins.
  std::int32_t SpinsToInvestmentIncreaseRatio = 0;

  // The possible stakes for a player who has unlocked the feature: 1, 2 and so on. The list always contains 1.
  std::vector<std::int32_t> GetOptions(std::int32_t stageSpins, std::int32_t remainingSpins) const;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;

  static void Describe(platform::Description<SpinInvestmentConfig>& type);
};

}  // namespace engine
