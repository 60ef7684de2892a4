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
  const Weak<Targetable> target = _targets.GeFlyTarget(rewardType);
  if (!target || !_packages.ContainsFlyToTargetPrefab(rewardType)) co_return;

  // A newcomer's counters are hidden until something flies to them.
  const Hold shown = target->ShowAcquire();
  RebuildLayout(Node::World());
  co_await _packages.Launch(rewardType, amount, from, *target);
  VisualResource<std::int64_t>& counter =
      type == engine::MetaGameResourceType::HardCurrency ? _playerData.HardCurrency() : _playerData.SoftCurrency();
  // A fast spin may have ended, and shown all of it, meanwhile.
  counter.SetOnlyVisual(std::min(counter.Visual().Value() + amount, counter.Data().Value()));
}

}  // namespace client
