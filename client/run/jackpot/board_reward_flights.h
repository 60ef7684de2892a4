#pragma once

#include "client/contracts/run/board_surroundings.h"

namespace client {

class FlyToTargetResourceProvider;
class PlayerDataController;
class TargetableProviderHolder;

// Lets gems and coins that a symbol has won fly to the top bar. Its counter rises as they arrive.
class BoardRewardFlights final : public IBoardRewardFlights {
 public:
  struct Needs {
    const FlyToTargetResourceProvider& Packages;
    const TargetableProviderHolder& Targets;
    PlayerDataController& PlayerData;
  };
  explicit BoardRewardFlights(const Needs& needs) : _needs(needs) {}

  platform::Task<> LaunchReward(engine::MetaGameResourceType type, std::int64_t amount,
                                platform::Vector2 from) override;

 private:
  const Needs _needs;
};

}  // namespace client
