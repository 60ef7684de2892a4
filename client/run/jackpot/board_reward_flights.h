#pragma once

#include "client/contracts/run/board_surroundings.h"
#include "client/integration/rewards/client_rewards.h"
#include "client/ui/flights/fly_package.h"

namespace client {

// Gems and coins that a symbol has won stream into the top bar.
class BoardRewardFlights final : public IBoardRewardFlights {
 public:
  BoardRewardFlights(const FlyToTargetResourceProvider& packages, const TargetableProviderHolder& targets)
      : _packages(packages), _targets(targets) {}

  platform::Task<> LaunchReward(engine::MetaGameResourceType type, std::int64_t amount,
                                platform::Vector2 from) override {
    const ClientRewardType rewardType = ToClientRewardType(type);
    const platform::Weak<Targetable> target = _targets.GeFlyTarget(rewardType);
    if (target && _packages.ContainsFlyToTargetPrefab(rewardType))
      co_await _packages.Launch(rewardType, amount, from, *target);
  }

 private:
  const FlyToTargetResourceProvider& _packages;
  const TargetableProviderHolder& _targets;
};

}  // namespace client
