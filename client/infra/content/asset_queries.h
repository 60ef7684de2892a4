// Small questions about content and rewards that several screens ask.
#pragma once

#include "engine/contracts/rewards.h"
#include "platform/async/task.h"

namespace client {

class IBaseEntityAsset;
class IMetaEngineBridge;
class VarnholdResourceProvider;
class WorldAsset;

// Every hero may have it.
bool IsGenericAsset(const IBaseEntityAsset& asset);

bool HasGenericEquipmentReward(const engine::ConcreteRewards& rewards,
                               const VarnholdResourceProvider& resourceProvider);

// Those of its last milestone. A failure is reported, and gives none.
platform::Task<engine::ConcreteRewards> GetWorldFinishRewards(const WorldAsset& worldAsset,
                                                              IMetaEngineBridge& metaEngineBridge);

}  // namespace client
