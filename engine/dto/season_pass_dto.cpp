/*
 * Combines the player's saved season with its content into the view that answers carry. Create
 * finds the content by the saved id and derives the dates and the position from both, while
 * AdaptMilestones pairs saved reward states with content.
 */
#include "engine/dto/season_pass_dto.h"

#include <algorithm>

#include "engine/config/game_metadata_controller.h"
#include "engine/config/progress/season_pass.h"
#include "engine/foundations/debug.h"
#include "engine/model/player/season_pass.h"
#include "platform/core/exception.h"

namespace engine {

namespace {

std::vector<MilestoneDTO> AdaptMilestones(const SeasonPassData& source, const SeasonPassMetadata& season,
                                          const IGameContext& context) {
  // Saved and content milestones are matched by index alone, so this check keeps the loop from
  // reading past the content's list. Fewer saved milestones are accepted, and the remaining
  // content is then left out of the result.
  if (source.Milestones.size() > season.Milestones.size()) {
    throw platform::Exception("The player has more milestones than the season " + season.Id.ToString());
  }
  std::vector<MilestoneDTO> milestones;
  for (std::size_t i = 0; i < source.Milestones.size(); ++i) {
    const MilestoneData& state = source.Milestones[i];
    const MilestoneMetadata& milestone = season.Milestones[i];
    milestones.push_back({milestone.CurrencyTargetToComplete,
                          {state.FreeRewardState, milestone.FreeTierReward->CreateConcreteRewards(context)},
                          {state.PaidRewardState, milestone.PaidTierReward->CreateConcreteRewards(context)}});
  }
  return milestones;
}

}  // namespace

std::optional<SeasonPassDTO> SeasonPassDTO::Create(const std::optional<SeasonPassData>& source,
                                                   const GameMetadataController& metadataController, IDebug& debug,
                                                   const IGameContext& context) {
  if (!source) return std::nullopt;
  const auto season = metadataController.GetSeasonPassById(source->Id);
  if (!season) {
    debug.Log("can't find season Pass with Id: " + source->Id.ToString(), DebugMessageType::Error);
    return std::nullopt;
  }
  // The end is derived from the player's own start, so a new length in content also moves the end
  // of a season that is already running.
  const platform::DateTime end = source->StartDateUtc.AddDays(season->SeasonLengthInDays);
  // With 30 milestones this is 29: 12 completed give index 12, while 30 completed give index 29
  // and set IsInVault. The cast comes before the subtraction, so a season without milestones gives
  // -1.
  const auto lastIndex = static_cast<std::int32_t>(season->Milestones.size()) - 1;
  return SeasonPassDTO{
      .Id = source->Id,
      .EndDateInUtc = end,
      .LastAllowedTimeToPurchaseUtc = end - metadataController.SeasonPassConfig().MinTimeLeftToPurchase,
      .SeasonPassesCompletedAmount = source->SeasonPassesCompletedAmount,
      .DidPay = source->DidPay,
      .CurrentMilestoneIndex = std::min(source->MilestonesCompletedAmount, lastIndex),
      .MaxMilestoneIndex = lastIndex,
      .CurrentSeasonPassCurrencyAmount = source->SeasonPassCurrencyAmount,
      .Milestones = AdaptMilestones(*source, *season, context),
      .IsInVault = source->MilestonesCompletedAmount > lastIndex};
}

}  // namespace engine
