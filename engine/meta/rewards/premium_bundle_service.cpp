/*
 * Creates the concrete rewards of a bundle once, gives them without the run's multiplier and
 * returns the same collection, so the caller doesn't get a second set created anew.
 */
#include "engine/meta/rewards/premium_bundle_service.h"

#include "engine/config/shop/bundles.h"
#include "engine/model/context/context_providers.h"

namespace engine {

ConcreteRewards PremiumBundleService::GiveBundleRewards(Player& player, const IPremiumShopBundle& bundle) {
  const GameContext context = _contexts.GetGameContext(player, nullptr);
  ConcreteRewards rewards = bundle.RewardsContainer->CreateConcreteRewards(context);
  _rewards.GiveRewardsToPlayer(context, rewards, /*shouldMultiply=*/false);
  return rewards;
}

}  // namespace engine
