#pragma once

#include "client/integration/rewards/client_rewards.h"

namespace client {

// To be called before the answer is applied: the counters show the gems and florins among these rewards only when the
// holds end.
inline std::vector<platform::Hold> HoldCurrencies(std::span<const ClientRewardData> rewards,
                                                  PlayerDataController& playerData) {
  std::vector<platform::Hold> holds;
  for (const ClientRewardData& reward : rewards) {
    if (ToMetaGameResourceType(reward.ClientRewardType))
      holds.push_back(AcquireVisualResource(reward, playerData, nullptr, /*reduceExisting=*/false));
  }
  return holds;
}

}  // namespace client
