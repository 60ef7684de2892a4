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
  // A copy, since each answer refreshes them.
  const GameDataController::Milestones milestones = gameData.StageCompletedNumberToMilestone();
  for (const auto& [stageNumber, milestone] : milestones) {
    if (!milestone->IsClaimAble().Value()) continue;
    const auto response =
        co_await engineBridge.ClaimStageMilestoneReward(gameData.CurrentHero(), worldIndex, stageNumber);
    if (IsValidResponse(response->Result)) {
      std::ranges::copy(ToClientRewards(response->Rewards, resourceProvider), std::back_inserter(rewards));
      if (response->XpGained > 0) rewards.push_back({ClientRewardType::Experience, response->XpGained});
    }
    if (response->Player) playerData.SetNewPlayerData(response->Player).Dispose();
  }
  co_return rewards;
}

}  // namespace client
