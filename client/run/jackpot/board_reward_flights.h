#pragma once

#include "client/contracts/run/board_surroundings.h"

namespace client {

class FlyToTargetResourceProvider;
class PlayerDataController;
class TargetableProviderHolder;

// Lets gems and coins that a symbol has won fly to the top bar. Its counter rises as they arrive.
class BoardRewardFlights final : public IBoardRewardFlights {
 public:
  BoardRewardFlights(const FlyToTargetResourceProvider& packages, const TargetableProviderHolder& targets,
                     PlayerDataController& playerData)
      : _packages(packages), _targets(targets), _playerData(playerData) {}

  platform::Task<> LaunchReward(engine::MetaGameResourceType type, std::int64_t amount,
                                platform::Vector2 from) override;

 private:
  const FlyToTargetResourceProvider& _packages;
  const TargetableProviderHolder& _targets;
  PlayerDataController& _playerData;
};

}  // namespace client
