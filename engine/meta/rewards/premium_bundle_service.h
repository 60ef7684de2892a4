// Gives the player a bundle that was paid. It contains exactly what the shop showed, even if a reward booster is
// active.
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
