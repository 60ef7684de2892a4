#include "client/run/stage/stage_completed_data.h"

#include <algorithm>

#include "client/contracts/meta_engine_bridge.h"
#include "client/infra/requests/response_validity.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/player_data.h"
#include "engine/dto/responses/claim_responses.h"

namespace client {

using namespace platform;

Task<ClientRewards> ClaimAllPreviousUnclaimed(const VarnholdResourceProvider& resourceProvider,
                                              IMetaEngineBridge& engineBridge, GameDataController& gameData,
                                              PlayerDataController& playerData, std::int32_t worldIndex) {
  ClientRewards rewards;
  // Takes a copy, because each answer changes the milestones.
  const GameDataController::Milestones milestones = gameData.StageCompletedNumberToMilestone();
  for (const auto& [stageNumber, milestone] : milestones) {
    const std::optional<ClientRewards> claimed =
        co_await ClaimCurrentStageReward(resourceProvider, engineBridge, gameData, playerData, worldIndex, stageNumber);
    if (claimed) std::ranges::copy(*claimed, std::back_inserter(rewards));
  }
  co_return rewards;
}

Task<std::optional<ClientRewards>> ClaimCurrentStageReward(const VarnholdResourceProvider& resourceProvider,
                                                           IMetaEngineBridge& engineBridge,
                                                           GameDataController& gameData,
                                                           PlayerDataController& playerData, std::int32_t worldIndex,
                                                           std::int32_t stagesCompleted) {
  const auto milestone = gameData.StageCompletedNumberToMilestone().Find(stagesCompleted);
  if (!milestone || !(*milestone)->IsClaimAble().Value()) co_return std::nullopt;

  const auto response =
      co_await engineBridge.ClaimStageMilestoneReward(gameData.CurrentHero(), worldIndex, stagesCompleted);
  ClientRewards rewards;
  if (IsValidResponse(response->Result)) {
    rewards = ToClientRewards(response->Rewards, resourceProvider);
    if (response->XpGained > 0) rewards.push_back({ClientRewardType::Experience, response->XpGained});
  }
  if (response->Player) playerData.SetNewPlayerData(response->Player).Dispose();
  co_return rewards;
}

}  // namespace client
