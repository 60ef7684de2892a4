/*
 * Gives the season pass types and their fields the text names under which the platform layer
 * describes them. The texts are separate from the C++ names, so renaming a field in code doesn't
 * change its text.
 */
#include "engine/model/player/season_pass.h"

#include "platform/core/description.h"

namespace engine {

void MilestoneData::Describe(platform::Description<MilestoneData>& type) {
  type.Named("Varnhold.Core.Data.Game.Meta.Data.SeasonPass.MilestoneData", "Varnhold.Core.Data")
      .Member<&MilestoneData::FreeRewardState>("FreeRewardState")
      .Member<&MilestoneData::PaidRewardState>("PaidRewardState");
}

// The fields of a milestone aren't listed here but in the description of MilestoneData, so a field
// added there needs its entry there.
void SeasonPassData::Describe(platform::Description<SeasonPassData>& type) {
  type.Named("Varnhold.Core.Data.Game.Meta.Data.SeasonPass.SeasonPassData", "Varnhold.Core.Data")
      .Member<&SeasonPassData::Id>("Id")
      .Member<&SeasonPassData::SeasonPassesCompletedAmount>("SeasonPassesCompletedAmount")
      .Member<&SeasonPassData::StartDateUtc>("StartDateUtc")
      .Member<&SeasonPassData::DidPay>("DidPay")
      .Member<&SeasonPassData::MilestonesCompletedAmount>("MilestonesCompletedAmount")
      .Member<&SeasonPassData::SeasonPassCurrencyAmount>("SeasonPassCurrencyAmount")
      .Member<&SeasonPassData::Milestones>("Milestones");
}

}  // namespace engine
