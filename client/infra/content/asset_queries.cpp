/*
 * Answers questions about assets and rewards: whether an asset belongs to no hero, whether a list
 * of rewards contains generic equipment, and what a world's last milestone gives. For the last
 * one, it picks the milestone from the world's data and has the meta engine bridge turn it into
 * concrete rewards.
 */
#include "client/infra/content/asset_queries.h"

#include <algorithm>

#include "client/contracts/meta_engine_bridge.h"
#include "client/infra/content/assets/equipment_asset.h"
#include "client/infra/content/assets/world_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "engine/config/worlds/stage.h"
#include "engine/config/worlds/world.h"
#include "engine/contracts/content.h"
#include "engine/model/rewards/reward_dto.h"

namespace client {

bool IsGenericAsset(const IBaseEntityAsset& asset) { return !asset.Hero(); }

bool HasGenericEquipmentReward(const engine::ConcreteRewards& rewards,
                               const VarnholdResourceProvider& resourceProvider) {
  return std::ranges::any_of(rewards, [&](const auto& reward) {
    // The cast gives null for other kinds of reward, which are skipped before the lookup.
    const auto relic = platform::As<const engine::ExtendedRewardDTO<engine::RelicInstanceRewardData>>(reward);
    return relic && resourceProvider.GetEquipment(relic->ExtendedData.TypeId)->IsGenericItem();
  });
}

platform::Task<engine::ConcreteRewards> GetWorldFinishRewards(const WorldAsset& worldAsset,
                                                              IMetaEngineBridge& metaEngineBridge) {
  std::int32_t lastStage = 0;
  platform::Ptr<const engine::IPlayerReward> reward;
  for (const auto& [stage, milestone] : worldAsset.Data().StageCompletedNumberToMilestoneReward) {
    // Finds the highest stage whatever the order of the entries: of 10, 30 and 20, it keeps 30 and
    // skips 20.
    if (stage < lastStage) continue;
    lastStage = stage;
    reward = milestone->Rewards;
  }
  if (!reward) {
    CrashlyticsBridge::LogException("The world " + worldAsset.FileStem() + " has no milestone rewards");
    co_return {};
  }
  const auto response = co_await metaEngineBridge.GetConcreteReward({reward});
  co_return response.Body ? response.Body->ConcreteRewardsData : engine::ConcreteRewards();
}

}  // namespace client
