/*
 * Lists the members of the player's overall progress and of the XP record inside it. Statistics
 * and heroes are members too, but their own types describe what they contain.
 */
#include "engine/model/player/progress.h"

#include "platform/core/description.h"

namespace engine {

void PlayerXpData::Describe(platform::Description<PlayerXpData>& type) {
  type.Named("Varnhold.Core.Data.Game.Meta.Data.PlayerXpData", "Varnhold.Core.Data")
      .Member<&PlayerXpData::Xp>("Xp")
      .Member<&PlayerXpData::Level>("Level");
}

void GameProgress::Describe(platform::Description<GameProgress>& type) {
  // ClaimedStageXpMilestones is the one entry that uses UnsavedMember; with Member it would go
  // into the save.
  type.Named("Varnhold.Core.Data.Game.Meta.Data.GameProgress", "Varnhold.Core.Data")
      .Member<&GameProgress::StatisticsTracker>("StatisticsTracker")
      .Member<&GameProgress::XpData>("XpData")
      .Member<&GameProgress::HeroCatalog>("HeroCatalog")
      .Member<&GameProgress::ClaimedStageMilestones>("ClaimedStageMilestones")
      .UnsavedMember<&GameProgress::ClaimedStageXpMilestones>("ClaimedStageXpMilestones")
      .Member<&GameProgress::LastUnlockedWorld>("LastUnlockedWorld")
      .Member<&GameProgress::LastUnlockedStage>("LastUnlockedStage");
}

}  // namespace engine
