// From the engine's rewards to the client's, and what screens ask about lists of those.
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
// The player may multiply it, by watching an advert.
inline bool IsDuplicable(ClientRewardType rewardType) { return ToMetaGameResourceType(rewardType).has_value(); }
void Double(ClientRewards& rewards);

// These throw for a relic or a chest that doesn't say which it is.
ClientRewardData ToClientReward(platform::Ref<const engine::IConcreteRewardData> reward,
                                const VarnholdResourceProvider& resourceProvider);
ClientRewards ToClientRewards(const engine::ConcreteRewards& rewards, const VarnholdResourceProvider& resourceProvider);

// What an option of an event would grant, whatever its conditions say.
platform::Task<ClientRewards> GetClientRewardsFromGameLogicAction(IMetaEngineBridge& metaEngineBridge,
                                                                  const engine::IGameLogicAction& action,
                                                                  const VarnholdResourceProvider& resourceProvider);

// Chests add up by their kind.
bool CanAggregate(ClientRewardType rewardType);
// The sums of what adds up, then those of chests, then the others; each in the order of first appearance.
ClientRewards Aggregate(std::span<const ClientRewardData> rewards);
// Gems and coins, where there are any.
platform::OrderedMap<engine::MetaGameResourceType, std::int64_t> GetMetaGameResources(
    std::span<const ClientRewardData> rewards);

// Keeps the reward's counter from showing it until the hold ends. With `reduceExisting` the counter shows it already,
// and is turned back. A kind without a counter is logged, and gives an empty hold.
platform::Hold AcquireVisualResource(const ClientRewardData& reward, PlayerDataController& playerData,
                                     platform::Ptr<GameDataController> gameData, bool reduceExisting);

}  // namespace client
