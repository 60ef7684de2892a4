/*
 * Mirrors the season in each new `PlayerDTO` into reactive properties and waits for its end.
 * `OnNewPlayer` compares the incoming season with the held one to decide what to replace, then
 * syncs the milestones and counts the claimable rewards from them. The wait leads to
 * `RefreshPlayerData`, and a newer player replaces it. The last milestone row seen is kept apart,
 * in the player's preferences.
 */
#include "client/state/quests/season_pass_context.h"

#include <algorithm>
#include <tuple>

#include "client/contracts/meta_engine_bridge.h"
#include "client/infra/content/assets/config_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/infra/requests/unlock_query.h"
#include "client/infra/time/client_time_provider.h"
#include "client/utils/data/json_pref_fields.h"
#include "engine/config/progress/season_pass.h"
#include "engine/dto/player_dto.h"
#include "engine/dto/responses/account_responses.h"
#include "platform/async/application.h"
#include "platform/core/description.h"

namespace client {
namespace {

using Season = SeasonPassContext::Season;

StructPlayerPrefField<std::int32_t> LastMilestoneSeen() {
  return StructPlayerPrefField<std::int32_t>(OfPlayer("LastSeasonPassMilestoneSeenKey"), [] { return -1; });
}

void SetLastMilestoneSeen(std::int32_t index) {
  if (LastMilestoneSeen().Value() != index) LastMilestoneSeen().Set(index);
}

// A season is recognised by its end date, not by its `Id`. If either season is absent, the answer
// is true, even when both are.
bool IsNewSeasonPass(const Season& newer, const Season& held) {
  return !newer || !held || newer->EndDateInUtc != held->EndDateInUtc;
}

// `IsNewSeasonPass` settles the null cases first, so both dereferences after `||` have a season.
// Milestones aren't compared here, because `SyncMilestones` handles them.
bool IsSeasonPassDTODifferent(const Season& newer, const Season& held) {
  const auto header = [](const engine::SeasonPassDTO& season) {
    return std::tie(season.LastAllowedTimeToPurchaseUtc, season.SeasonPassesCompletedAmount, season.DidPay,
                    season.CurrentMilestoneIndex, season.MaxMilestoneIndex, season.CurrentSeasonPassCurrencyAmount,
                    season.IsInVault);
  };
  return IsNewSeasonPass(newer, held) || header(*newer) != header(*held);
}

bool IsMilestoneDTODifferent(const engine::MilestoneDTO& left, const engine::MilestoneDTO& right) {
  return left.CurrencyTargetToComplete != right.CurrencyTargetToComplete ||
         left.FreeReward.MilestoneRewardState != right.FreeReward.MilestoneRewardState ||
         left.PaidReward.MilestoneRewardState != right.PaidReward.MilestoneRewardState;
}

}  // namespace

std::int32_t SeasonPassContext::LastMilestoneRowIndexSeen() const { return LastMilestoneSeen().Value(); }

// The row before the current milestone counts as seen: index 4 stores 3, and index 0 stores -1,
// the same as no season.
void SeasonPassContext::SaveLastSeasonPassMileStoneSeen() {
  SetLastMilestoneSeen(_season.Value() ? _season.Value()->CurrentMilestoneIndex - 1 : -1);
}

void SeasonPassContext::OnNewPlayer(const engine::PlayerDTO& player) {
  // A player who has paid for the season keeps it, even if the condition for unlocking it has changed.
  const engine::IContentLocker& lock = *_needs.Resources.GetSeasonPassConfig().Data().LockCondition;
  _isFeatureUnlocked.Set((player.SeasonPass && player.SeasonPass->DidPay) ||
                         IsUnlocked(_needs.MetaBridge, lock, /*otherwise=*/_isFeatureUnlocked.Value()));
  const Season season = player.SeasonPass ? Season(&player, &*player.SeasonPass) : nullptr;
  _seasonPassId = season ? std::optional(season->Id) : std::nullopt;
  // Must come before `_season.Set`, while the old season is still held. At the first player after
  // a start nothing is held, so the row goes back to -1 then too.
  if (IsNewSeasonPass(season, _season.Value())) SetLastMilestoneSeen(-1);
  if (IsSeasonPassDTODifferent(season, _season.Value())) {
    _season.Set(season);
    _milestones.Clear();
  }

  // Cancels the wait started for the previous player and leaves a fresh source for the next token.
  std::exchange(_endOfSeason, {}).Cancel();
  if (season) {
    UpdatePlayerWhenTimerComplete(season->EndDateInUtc, season->DidPay, _endOfSeason.Token()).Forget();
    SyncMilestones(*season);
  }
  // Counts from `_milestones`, so it has to follow their sync. Without a season they were cleared
  // above, and the count is 0.
  SyncClaimableCount(season && season->DidPay);
}

void SeasonPassContext::SyncMilestones(const engine::SeasonPassDTO& season) {
  if (_milestones.Count() != std::ssize(season.Milestones)) _milestones.Clear();
  _milestones.CollectionAddChangeRemove(season.Milestones, &IsMilestoneDTODifferent);
}

// One milestone can add two. With free rewards claimable on two milestones and a paid one on one
// of them, the count is 3 for a player who has paid and 2 otherwise.
void SeasonPassContext::SyncClaimableCount(bool didPay) {
  constexpr auto claimable = engine::MilestoneRewardStateType::Claimable;
  std::int32_t count = 0;
  for (const engine::MilestoneDTO& milestone : _milestones) {
    if (milestone.FreeReward.MilestoneRewardState == claimable) ++count;
    if (didPay && milestone.PaidReward.MilestoneRewardState == claimable) ++count;
  }
  _claimableCount.Set(count);
}

platform::Task<> SeasonPassContext::UpdatePlayerWhenTimerComplete(platform::DateTime end, bool isPaidFor,
                                                                  platform::CancellationToken token) {
  platform::MainLoop& loop = platform::Application::Loop();
  // Waits at most a year, because longer times don't fit the loop's clock.
  const platform::TimeSpan left =
      std::min(end - _needs.Clock.GetCurrentUtcDateTime(), platform::TimeSpan::FromDays(365));
  // A tick is 100 ns, so one second is 10,000,000 ticks and becomes 1,000,000,000 ns.
  const std::chrono::nanoseconds delay(left.Ticks() * 100);
  constexpr auto phase = platform::FramePhase::Update;
  if (left > platform::TimeSpan()) {
    co_await loop.Delay(delay, platform::Clock::Scaled, phase, token);
  } else if (isPaidFor) {
    // Repeats this until the server's clock also says that the season is over.
    co_await loop.Delay(std::chrono::seconds(15), platform::Clock::Scaled, phase, token);
  } else {
    co_await loop.DelayFrames(5, phase, token);
  }
  co_await _needs.MetaBridge.RefreshPlayerData();
}

}  // namespace client
