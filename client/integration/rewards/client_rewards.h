// Converts the engine's rewards to the client's, and has functions for lists of them.
#pragma once

#include <optional>
#include <span>
#include <vector>

#include "client/contracts/client_reward_data.h"
#include "engine/model/enumerations/reward_types.h"
#include "platform/async/task.h"
#include "platform/core/ordered_map.h"
#include "platform/reactive/subscription.h"

namespace engine {
class IGameLogicAction;
}

namespace client {

class GameDataController;
class IMetaEngineBridge;
class PlayerDataController;
class VarnholdResourceProvider;

using ClientRewards = std::vector<ClientRewardData>;

ClientRewardType ToClientRewardType(engine::RewardType rewardType);
ClientRewardType ToClientRewardType(engine::MetaGameResourceType resourceType);
std::optional<engine::MetaGameResourceType> ToMetaGameResourceType(ClientRewardType rewardType);
// Whether the player can double the reward by watching an advert.
inline bool IsDuplicable(ClientRewardType rewardType) { return ToMetaGameResourceType(rewardType).has_value(); }
void Double(ClientRewards& rewards);

// Both throw if a relic or a chest has no id.
ClientRewardData ToClientReward(platform::Ref<const engine::IConcreteRewardData> reward,
                                const VarnholdResourceProvider& resourceProvider);
ClientRewards ToClientRewards(const engine::ConcreteRewards& rewards, const VarnholdResourceProvider& resourceProvider);

// The rewards that an option of a question mark would give. Its conditions are ignored.
platform::Task<ClientRewards> GetClientRewardsFromGameLogicAction(IMetaEngineBridge& metaEngineBridge,
                                                                  const engine::IGameLogicAction& action,
                                                                  const VarnholdResourceProvider& resourceProvider);

// Whether rewards of this type are added up. Chests are added up by their kind.
bool CanAggregate(ClientRewardType rewardType);
// Returns first the sums of such rewards, then the chests, then all others. Each group keeps the order of `rewards`.
ClientRewards Aggregate(std::span<const ClientRewardData> rewards);
// Only the gems and florins among the rewards.
platform::OrderedMap<engine::MetaGameResourceType, std::int64_t> GetMetaGameResources(
    std::span<const ClientRewardData> rewards);

// Until the hold ends, the reward's counter doesn't include the reward. With `reduceExisting`, the counter includes it
// already and is reduced. If this type has no counter, logs that and returns an empty hold.
platform::Hold AcquireVisualResource(const ClientRewardData& reward, PlayerDataController& playerData,
                                     platform::Ptr<GameDataController> gameData, bool reduceExisting);

}  // namespace client
