#include "client/run/jackpot/board_reward_flights.h"

#include <algorithm>

#include "client/integration/mirrors/player_data.h"
#include "client/integration/rewards/client_rewards.h"
#include "client/ui/flights/fly_package.h"
#include "platform/scene/node.h"
#include "platform/ui/layout.h"

namespace client {

using namespace platform;

Task<> BoardRewardFlights::LaunchReward(engine::MetaGameResourceType type, std::int64_t amount, Vector2 from) {
  const ClientRewardType rewardType = ToClientRewardType(type);
  const Weak<Targetable> target = _needs.Targets.GeFlyTarget(rewardType);
  if (!target || !_needs.Packages.ContainsFlyToTargetPrefab(rewardType)) co_return;

  // Shows the counter while something flies to it, because new players don't see it yet.
  const Hold shown = target->ShowAcquire();
  RebuildLayout(Node::World());
  co_await _needs.Packages.Launch(rewardType, amount, from, *target);
  VisualResource<std::int64_t>& counter = type == engine::MetaGameResourceType::HardCurrency
                                              ? _needs.PlayerData.HardCurrency()
                                              : _needs.PlayerData.SoftCurrency();
  // Adds at most up to the true amount, because a fast spin may have ended meanwhile and shown all of it.
  counter.SetOnlyVisual(std::min(counter.Visual().Value() + amount, counter.Data().Value()));
}

}  // namespace client
