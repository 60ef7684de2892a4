#pragma once

#include <cstdint>
#include <vector>

#include "engine/model/lockers/content_locker.h"
#include "platform/core/described.h"

namespace engine {

// How many spins a player may stake on one.
class SpinInvestmentConfig final : public platform::Object, public IGameIntegrityTestable {
 public:
  platform::Ref<const IContentLocker> ContentLocker;
  std::int32_t MaxInvestment = 0;
  // A stage allows a stake of one more for each so many of its spins.
  std::int32_t SpinsToInvestmentIncreaseRatio = 0;

  // For a player who has unlocked it: 1, 2, ... and never fewer than the 1.
  std::vector<std::int32_t> GetOptions(std::int32_t stageSpins, std::int32_t remainingSpins) const;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;

  static void Describe(platform::Description<SpinInvestmentConfig>& type);
};

}  // namespace engine
