/*
 * Sends claims to the engine and turns the responses into rewards that the pages can show. Each
 * claim ends in Take, which checks the response, holds the counters and puts in the new player
 * data. Analytics that depend on the state before the claim are therefore gathered before Take
 * runs.
 */
#include "client/screens/quests/earned_prizes.h"

#include "client/analytics/analytics_handlers.h"
#include "client/analytics/events/progression.h"
#include "client/contracts/meta_engine_bridge.h"
#include "client/infra/time/client_time_provider.h"
#include "client/integration/mirrors/player_data.h"
#include "client/integration/rewards/held_currencies.h"
#include "client/screens/quests/quest_models.h"
#include "client/state/quests/quests_content.h"
#include "client/state/quests/season_pass_context.h"
#include "engine/dto/responses/claim_responses.h"
#include "engine/model/requests/claim_requests.h"

namespace client {

using platform::Task;

namespace {

const engine::MilestoneRewardDTO& RewardOf(const engine::MilestoneDTO& milestone, SeasonPassMilestoneType tier) {
  return tier == SeasonPassMilestoneType::Free ? milestone.FreeReward : milestone.PaidReward;
}

// The daily response keeps its rewards under another name. This overload is preferred for it, so
// Take can treat all responses alike.
const engine::ConcreteRewards& GivenBy(const engine::ClaimDailyRewardResponse& response) { return response.RewardData; }
const engine::ConcreteRewards& GivenBy(const auto& response) { return response.Rewards; }

void Add(ClientRewards& all, const ClientRewards& more) { all.insert(all.end(), more.begin(), more.end()); }

}  // namespace

template <class TResponse>
ClientRewards EarnedPrizes::Take(const TResponse& response, HeldCounters& counters, OnRefusal onRefusal) const {
  if (!IsValidResponse(response->Result, onRefusal)) return {};
  const ClientRewards rewards = Aggregate(ToClientRewards(GivenBy(*response), _needs.Resources));
  // The counters must be held before the new player data arrives, or they would jump to the new
  // values before the rewards are shown.
  for (platform::Hold& counter : HoldCurrencies(rewards, _needs.PlayerData)) counters.Add(std::move(counter));
  _needs.PlayerData.SetNewPlayerData(response->Player, true);
  return rewards;
}

Task<ClientRewards> EarnedPrizes::ClaimDailyGift(std::int32_t index, HeldCounters& counters) const {
  const ClientRewards gift = Take(co_await _needs.MetaBridge.ClaimDailyReward(), counters);
  // The index serves only this report; the claim itself doesn't take one. A refused claim gives no
  // rewards and isn't reported.
  if (!gift.empty()) _needs.Analytics.OnClaimDailyBonus(index);
  co_return gift;
}

Task<ClientRewards> EarnedPrizes::ClaimQuests(HeldCounters& counters) const {
  ClientRewards all;
  // Repeats the claim, because one claim goes only to the end of the track, and the next one starts a new track.
  while (_needs.Quests.HasAnyQuestReward().Value()) {
    // Comes before the claim, because the response may replace the quests that are to be reported.
    ReportQuests();
    const ClientRewards rewards =
        Take(co_await _needs.MetaBridge.ClaimQuestRewardTrack(), counters, OnRefusal::KeepQuiet);
    // Also ends the loop after a refusal, where the flag could stay true and the claim would be
    // repeated without end.
    if (rewards.empty()) break;
    Add(all, rewards);
  }
  // Take has combined the rewards of each claim only, so the joint list is combined once more.
  co_return Aggregate(all);
}

Task<ClientRewards> EarnedPrizes::ClaimMilestone(std::int32_t index, SeasonPassMilestoneType tier,
                                                 HeldCounters& counters) const {
  // Read before the request, while the milestone is still as the player saw it. The index must lie
  // within the milestones.
  const ClientRewards rewards =
      ToClientRewards(RewardOf(_needs.SeasonPass.MilestoneDTOs()[index], tier).Rewards, _needs.Resources);
  const auto response = co_await _needs.MetaBridge.ClaimSeasonPassMilestoneReward(
      index, /*isFreeTier=*/tier == SeasonPassMilestoneType::Free);
  // This check keeps quiet because Take checks the same response again and reports a refusal
  // itself. The report goes first, since Take puts in new player data.
  if (IsValidResponse(response->Result, OnRefusal::KeepQuiet)) ReportMilestone(index, tier, rewards);
  co_return Take(response, counters);
}

// Reports the finished quests together with the rewards that they have earned, in their order.
void EarnedPrizes::ReportQuests() const {
  const engine::QuestsDTO& quests = *_needs.Quests.DisplayQuestDto().Value();
  const auto track = QuestRewardTrackModel::Create(quests);
  // Moves only forward, pairing both lists by order. If the claimable objectives are at 0 and 2,
  // the first claimable quest gets 0, and the second is searched for from 1 and gets 2.
  auto objective = track.Models.begin();
  for (const auto& quest : quests.Quests) {
    if (!platform::Is<engine::ClaimableQuestDTO>(*quest)) continue;
    objective = std::find_if(objective, track.Models.end(), std::mem_fn(&QuestRewardTrackObjectiveModel::IsClaimable));
    if (objective == track.Models.end()) return;
    _needs.Analytics.OnClaimQuest(quest->Id, objective->Reward->Amount(), objective->CompletedAmount,
                                  quests.StreakAmount);
    // Without this step the next quest would find the same objective again.
    ++objective;
  }
}

void EarnedPrizes::ReportMilestone(std::int32_t index, SeasonPassMilestoneType tier,
                                   const ClientRewards& rewards) const {
  const platform::DateTime end = _needs.SeasonPass.SeasonPassDTOWithoutMilestones().Value()->EndDateInUtc;
  ClaimSeasonPassAnalyticsEvent claim;
  claim.SeasonPassID = _needs.SeasonPass.SeasonPassId();
  claim.IsFreeTier = tier == SeasonPassMilestoneType::Free;
  claim.ClaimLevel = index;
  // Keeps fractions: 36 hours before the end gives 1.5. After the end it is negative.
  claim.DaysRemaining = static_cast<float>((end - _needs.Clock.GetCurrentUtcDateTime()).TotalDays());
  // The three lists belong together by position, so each reward adds to all of them, with an empty
  // text where it has no type.
  for (const ClientRewardData& reward : rewards) {
    claim.RewardType.push_back(platform::ToString(reward.ClientRewardType));
    claim.Amount.push_back(reward.Amount);
    claim.EquipmentID.push_back(TextOrEmpty(reward.TypeId));
  }
  _needs.Analytics.Send(std::move(claim));
}

}  // namespace client
