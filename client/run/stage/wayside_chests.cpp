/*
 * Works out which chests a stage holds, from the world's rules for starting a stage and from the
 * player's unreached milestones. Nothing is stored, so the answer follows the game data at the
 * time of the call.
 */
#include "client/run/stage/wayside_chests.h"

#include <algorithm>

#include "client/contracts/meta_engine_bridge.h"
#include "client/infra/content/assets/config_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/game_data.h"
#include "engine/config/worlds/world.h"
#include "engine/logic/modifiers/rules/stage_number.h"

namespace client {

ClientRewards WaysideChests::At(std::int32_t stage) const {
  ClientRewards chests;
  if (_gameData.IsInTutorial().Value()) return chests;
  for (const auto& group : _resourceProvider.GetWorld(_gameData.WorldId()).ConditionalModifiers) {
    for (const auto& modifier : group->Modifiers) {
      const auto rule = platform::As<const engine::OnStageNumberStartedModifier>(modifier);
      // Only rules for exactly this stage count, and of their rewards only those with a chest are
      // kept.
      if (!rule || rule->StageNumber != stage) continue;
      const ClientRewards rewards =
          GetClientRewardsFromGameLogicAction(_metaEngine, *rule->ToPerform, _resourceProvider).Result();
      std::ranges::copy_if(rewards, std::back_inserter(chests),
                           [](const auto& reward) { return reward.ChestId.has_value(); });
    }
  }
  return chests;
}

ClientRewards WaysideChests::Ahead(std::int32_t stage) const {
  ClientRewards chests = At(stage);
  const auto milestone = _gameData.StageCompletedNumberToMilestone().Find(stage);
  // The stage counts from 1 and the best index from 0, so with a best index of 7 the milestone of
  // stage 8 still counts and that of stage 7 doesn't. Without a record, every stage from 1 on
  // qualifies.
  if (milestone && !_gameData.IsInTournament() && stage > _gameData.BestStageIndex().value_or(0))
    std::ranges::copy(ToClientRewards((*milestone)->MilestoneRewards, _resourceProvider), std::back_inserter(chests));
  // Milestones can bring other rewards too, which At hasn't filtered.
  std::erase_if(chests, [](const ClientRewardData& reward) { return !reward.ChestId; });
  return Aggregate(chests);
}

}  // namespace client
