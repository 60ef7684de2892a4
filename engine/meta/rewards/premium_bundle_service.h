// Hands over a bundle that has been paid for. It holds what the shop showed, whatever booster is running.
#pragma once

#include "engine/contracts/rewards.h"

namespace engine {

class GameContextProvider;
class IPremiumShopBundle;
class Player;

class PremiumBundleService {
 public:
  PremiumBundleService(const GameContextProvider& contexts, IRewardLogicController& rewards)
      : _contexts(contexts), _rewards(rewards) {}

  // Returns what was given.
  ConcreteRewards GiveBundleRewards(Player& player, const IPremiumShopBundle& bundle);

 private:
  const GameContextProvider& _contexts;
  IRewardLogicController& _rewards;
};

}  // namespace engine
