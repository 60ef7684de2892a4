// Functions about content and rewards that several screens use.
#pragma once

#include "engine/contracts/rewards.h"
#include "platform/async/task.h"

namespace client {

class IBaseEntityAsset;
class IMetaEngineBridge;
class VarnholdResourceProvider;
class WorldAsset;

// True if all heroes can get it.
bool IsGenericAsset(const IBaseEntityAsset& asset);

bool HasGenericEquipmentReward(const engine::ConcreteRewards& rewards,
                               const VarnholdResourceProvider& resourceProvider);

// The rewards of the world's last milestone. If the query fails, that is reported and the result is empty.
platform::Task<engine::ConcreteRewards> GetWorldFinishRewards(const WorldAsset& worldAsset,
                                                              IMetaEngineBridge& metaEngineBridge);

}  // namespace client
