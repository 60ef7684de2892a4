/*
 * Moves a player through the seasons of the pass. Completed stages raise one currency balance,
 * which is spent on milestones in order, and a milestone's free and paid rewards go from Locked
 * through Claimable to Claimed. Signals drive the progress, while the player's requests set DidPay
 * or claim a single reward. Saved states and content milestones are matched by index, so the save
 * is resized when a command arrives, before either list is used. At the end of a season its data
 * is copied and turned into a notification before the next season overwrites it.
 */
#include "engine/api/progress/season_pass.h"

#include <fmt/format.h>

#include "engine/api/claimable_notifications.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/lockers/content_locker_handler.h"
#include "engine/config/progress/season_pass.h"
#include "engine/contracts/notifications.h"
#include "engine/dto/season_pass_analytics.h"
#include "engine/foundations/time_utils.h"
#include "engine/model/notifications/progress.h"
#include "engine/model/player/player.h"
#include "engine/model/run/game.h"

namespace engine {

using platform::Make;
using platform::Ref;

namespace {

using enum MilestoneRewardStateType;

// Content may have removed milestones that the player had reached.
std::size_t MilestonesReached(const SeasonPassData& pass, const SeasonPassMetadata& season) {
  // A negative saved amount must become 0 before the cast, because as an unsigned size it would
  // turn into a huge count.
  const auto reached = static_cast<std::size_t>(std::max(pass.MilestonesCompletedAmount, 0));
  // The result fits both lists, so callers may index below it or take that many elements. With 10
  // milestones saved as completed, but 8 states and 8 milestones in content, it is 8.
  return std::min({reached, pass.Milestones.size(), season.Milestones.size()});
}

// Pays nothing until the last milestone is reached, and then only for whole steps. With a step
// size of 50, 3 hard currency per step and 170 left over, 3 steps give 9 and the last 20 are lost.
// A limit of 5 would cut the 9 to 5. The step size must not be 0.
std::int32_t ConvertLeftOverSeasonPassCurrencyToHardCurrency(const SeasonPassData& pass,
                                                             const SeasonPassMetadata& season, std::int32_t limit) {
  const VaultStepCurrencyConverter& vault = season.VaultStepCurrencyConverter;
  if (MilestonesReached(pass, season) < season.Milestones.size()) return 0;
  // Keeping the steps in 64 bits lets the product on the next line exceed the 32-bit range before
  // the limit cuts it down.
  const std::int64_t steps = std::max(pass.SeasonPassCurrencyAmount, 0) / vault.StepSize;
  return static_cast<std::int32_t>(std::min<std::int64_t>(steps * vault.HardCurrencyPerStep, limit));
}

// Pays exactly what was stored in the notification. It can't compute the amounts again, because
// player.SeasonPass already holds a later season when the player claims.
Ref<ClaimEndOfSeasonPassNotificationResponse> EndOfSeasonPassNotificationHandler(
    IGameContainer& container, Player& player, const SeasonPassEndedNotification& notification) {
  container.GetInstance<IRewardLogicController>().GiveRewardsToPlayer(
      ContextOfLastRun(container, player), notification.AutoClaimedRewards, /*shouldMultiply=*/true);
  player.Resources.TryToAdd(MetaGameResourceType::HardCurrency, notification.GemAmountFromVault);

  const auto response = Make<ClaimEndOfSeasonPassNotificationResponse>();
  response->AutoClaimedRewards = notification.AutoClaimedRewards;
  response->GemAmountFromVault = notification.GemAmountFromVault;
  return response;
}

}  // namespace

// ---- Requests of the player

Ref<BaseNonGameResponse> SeasonPassController::BuySeasonPass(Player& player, const BuySeasonPassRequest&) {
  // The data stays null until a handled command finds the lock condition of the season pass
  // fulfilled.
  if (!player.SeasonPass) {
    return Refusal<BaseNonGameResponse>(_debug, "failed to buy season Pass, season pass data is null");
  }
  SeasonPassData& pass = *player.SeasonPass;
  // From here on TryToProgressSeasonPass also opens the paid reward of each newly reached
  // milestone, and the season ends only when the time is certain.
  pass.DidPay = true;
  // Catches up on the milestones reached before the purchase. With 3 of 10 reached, the first 3
  // paid rewards become claimable and the other 7 stay as they are until progress gets there.
  for (MilestoneData& milestone : std::span(pass.Milestones).first(MilestonesReached(pass, SeasonOf(pass)))) {
    if (milestone.PaidRewardState == Locked) {
      milestone.PaidRewardState = Claimable;
    } else {
      // A repeated purchase ends up here for rewards that are already Claimable or Claimed. They
      // are only logged, since setting a claimed one back to Claimable would let it be given
      // twice.
      _debug.Log("tried to unlock a paid seasonPass milestone, but paid milestone was in state: " +
                     platform::ToString(milestone.PaidRewardState),
                 DebugMessageType::Error);
    }
  }
  return Make<BaseNonGameResponse>();
}

// Runs all checks before it changes anything, so a refused request leaves the season as it was.
Ref<ClaimSeasonPassMilestoneRewardResponse> SeasonPassController::ClaimSeasonPassMilestoneReward(
    Player& player, const ClaimSeasonPassMilestoneRewardRequest& request) {
  using Response = ClaimSeasonPassMilestoneRewardResponse;
  if (!player.SeasonPass) {
    return Refusal<Response>(_debug, "failed to claim season pass milestone, season pass data is null");
  }
  SeasonPassData& pass = *player.SeasonPass;
  // The signed size keeps the comparison correct for a signed index. With 10 milestones, 0 to 9
  // pass.
  if (request.Index < 0 || request.Index >= std::ssize(pass.Milestones)) {
    return Refusal<Response>(_debug,
                             fmt::format("season pass has {} milestones while milestone index requested is : {}",
                                         pass.Milestones.size(), request.Index));
  }
  MilestoneData& states = pass.Milestones[request.Index];
  // Must be a reference, because the assignment of Claimed below has to reach the player's data.
  MilestoneRewardStateType& state = request.IsFreeTier ? states.FreeRewardState : states.PaidRewardState;
  // Refuses Locked and Claimed alike, which is what limits each reward to one claim.
  if (state != Claimable) {
    return Refusal<Response>(
        _debug, fmt::format("tried to claim milestone reward in the following state {}\n", platform::ToString(state)));
  }
  if (!request.IsFreeTier && !pass.DidPay) {
    return Refusal<Response>(_debug, "tried to claim a paid reward before buying the season Pass");
  }
  // Set before the reward is drawn and given, so that an error in those steps can't leave a reward
  // that was given but is still Claimable.
  state = Claimed;

  // The index was checked against the saved states, not against content. Both lists have the same
  // length after the resize on CommandReceivedSignal, and at() throws if they ever differ.
  const MilestoneMetadata& milestone = SeasonOf(pass).Milestones.at(request.Index);
  const auto response = Make<Response>();
  response->Rewards = DrawAndGive(ContextOfLastRun(_container, player),
                                  request.IsFreeTier ? *milestone.FreeTierReward : *milestone.PaidTierReward,
                                  /*shouldMultiply=*/false);
  return response;
}

// ---- Start, progress and end of a season

void SeasonPassController::OnSignalReceived(const CommandReceivedSignal& signal) {
  // Added milestones get default states, and removed ones lose theirs from the end of the list.
  // MilestonesCompletedAmount keeps its old value, which is why the other methods read it through
  // MilestonesReached.
  if (auto& pass = signal.Context.Player()->SeasonPass) pass->Milestones.resize(SeasonOf(*pass).Milestones.size());
}

void SeasonPassController::OnSignalReceived(const CommandHandledSignal& signal) {
  Player& player = *signal.Context.Player();
  // While the lock condition is not fulfilled, no season is started or closed, but a season that
  // already exists still progresses below.
  if (_container.GetInstance<ContentLockerHandler>().IsUnlocked(_content.SeasonPassConfig().LockCondition, player)) {
    TryStartNewSeasonPass(player);
  }
  // TryStartNewSeasonPass returns early while a season is running, so this call is what applies
  // new milestones or lower targets from content to the existing balance.
  if (player.SeasonPass) TryToProgressSeasonPass(*player.SeasonPass);
}

void SeasonPassController::OnSignalReceived(const StageCompletedSignal& signal) {
  Game& game = *signal.Context.Game();
  auto& pass = signal.Context.Player()->SeasonPass;
  // Stages in endless mode earn no season pass currency.
  if (!pass || game.WorldData.IsEndlessMode) return;
  const std::int32_t* const amount =
      _content.SeasonPassConfig().SeasonPassCurrencyRewardsAtStages.Find(game.GameSessionData.StagesCompleted);
  // Stage counts without an entry in the config give nothing.
  if (!amount) return;

  // Adds in 64 bits and stops at the 32-bit maximum: a balance of 2147483600 plus 100 becomes
  // 2147483647 instead of overflowing.
  pass->SeasonPassCurrencyAmount = static_cast<std::int32_t>(std::min<std::int64_t>(
      std::int64_t{pass->SeasonPassCurrencyAmount} + *amount, std::numeric_limits<std::int32_t>::max()));
  // Kept apart from the balance, which milestones use up, so that the end of the run can still
  // show what the run earned.
  game.GameSessionData.SeasonPassCurrencyAwarded += *amount;
  TryToProgressSeasonPass(*pass);
}

const SeasonPassMetadata& SeasonPassController::SeasonOf(const SeasonPassData& pass) const {
  return *_content.GetSeasonPassById(pass.Id);
}

// Closes at most one season per call. A player who was away for several season lengths completes
// one season, and the next one starts now.
void SeasonPassController::TryStartNewSeasonPass(Player& player) {
  if (!player.SeasonPass) return StartNewSeasonPassData(player, 0);

  const auto& time = _container.GetInstance<ITimeUtils>();
  SeasonPassData& pass = *player.SeasonPass;
  // If a season starts in the future, the device's clock was ahead when the date was stored. The start of a paid season
  // is corrected only if the time is certain. Otherwise the season would end too early if the clock is behind now.
  const auto startOfFuture = time.StartOfFuture();
  // The minimum can only move the start to an earlier time. Without a certain start of the future,
  // an unpaid season is limited by the device's current time, and a paid one keeps its date.
  if (startOfFuture || !pass.DidPay)
    pass.StartDateUtc = std::min(pass.StartDateUtc, startOfFuture.value_or(time.GetCurrentUtcDateTime()));

  const platform::DateTime end = pass.StartDateUtc.AddDays(SeasonOf(pass).SeasonLengthInDays);
  // An unpaid season is judged by the current clock and still runs at the exact moment of its end.
  // A paid season goes on until its end has surely passed, so a wrong clock doesn't cut short what
  // was bought.
  if (pass.DidPay ? !time.IsSurelyOver(end) : end >= time.GetCurrentUtcDateTime()) return;
  // Since the last request, an update may have added a milestone, and the vault opens only after the last one.
  TryToProgressSeasonPass(pass);
  // The notification is sent only after the next season has started. Otherwise an error in between would pay for this
  // season with every request.
  const SeasonPassData ended = pass;
  // Has to come before the new season starts, since it reads player.SeasonPass. The reference pass
  // also shows the new season after the next line, so the report uses the copy.
  const auto notification = CreateSeasonPassEndedNotification(player);
  StartNewSeasonPassData(player, ended.SeasonPassesCompletedAmount + 1);
  _container.GetInstance<INotificationService>().Add(notification);
  ReportEndOfSeason(ended, end);
}

// The rotation repeats: with 3 seasons and 4 completed, 4 % 3 selects index 1. It must not be
// empty, as the remainder by 0 is undefined.
void SeasonPassController::StartNewSeasonPassData(Player& player, std::int32_t seasonsCompleted) {
  const std::vector<platform::Guid>& rotation = _content.SeasonPassConfig().SeasonPasses;
  SeasonPassData pass;
  pass.Id = rotation[static_cast<std::size_t>(seasonsCompleted) % rotation.size()];
  pass.SeasonPassesCompletedAmount = seasonsCompleted;
  pass.StartDateUtc = _container.GetInstance<ITimeUtils>().GetCurrentUtcDateTime();
  pass.Milestones.resize(SeasonOf(pass).Milestones.size());
  // Assigned only when complete, so if the season is missing in content and SeasonOf throws, the
  // player keeps the old data.
  player.SeasonPass = std::move(pass);
}

// Each target is a price for its own milestone, not a running total. With targets 10, 20 and 30
// and a balance of 35, the first leaves 25, the second leaves 5, and the loop stops with 2
// milestones completed.
void SeasonPassController::TryToProgressSeasonPass(SeasonPassData& pass) const {
  const SeasonPassMetadata& season = SeasonOf(pass);
  for (std::size_t next = MilestonesReached(pass, season); next < season.Milestones.size(); ++next) {
    const std::int32_t target = season.Milestones[next].CurrencyTargetToComplete;
    if (pass.SeasonPassCurrencyAmount < target) return;
    MilestoneData& milestone = pass.Milestones.at(next);
    milestone.FreeRewardState = Claimable;
    // Without payment the paid reward is left as it is, and BuySeasonPass opens it later.
    if (pass.DidPay) milestone.PaidRewardState = Claimable;
    // Derived from the index rather than incremented, so a negative saved amount is corrected as
    // well.
    pass.MilestonesCompletedAmount = static_cast<std::int32_t>(next) + 1;
    pass.SeasonPassCurrencyAmount -= target;
  }
}

// Recovers everything earned in the season by adding the targets already spent to the rest of the
// balance. With 10 and 20 spent and 5 left, it reports 35. It needs the data of the ended season,
// not the player's current one.
void SeasonPassController::ReportEndOfSeason(const SeasonPassData& pass, platform::DateTime end) {
  const SeasonPassMetadata& season = SeasonOf(pass);
  std::int64_t stars = pass.SeasonPassCurrencyAmount;
  for (const MilestoneMetadata& milestone : std::span(season.Milestones).first(MilestonesReached(pass, season))) {
    stars += milestone.CurrencyTargetToComplete;
  }
  _container.GetInstance<IAnalyticsEventProvider>().Send<SeasonPassEndedAnalyticsEvent>(
      SeasonPassEndedAnalyticsParams{.SeasonPassId = pass.Id,
                                     .StartDate = pass.StartDateUtc,
                                     .EndDate = end,
                                     .Level = pass.MilestonesCompletedAmount,
                                     .IsFree = !pass.DidPay,
                                     .CumulatedStars = stars,
                                     .SeasonPassCompletionNumber = pass.SeasonPassesCompletedAmount});
}

// Must run while player.SeasonPass is still the ending season. It doesn't mark the rewards as
// claimed, because the caller replaces the whole data right afterwards.
Ref<SeasonPassEndedNotification> SeasonPassController::CreateSeasonPassEndedNotification(Player& player) {
  const SeasonPassData& pass = *player.SeasonPass;
  const SeasonPassMetadata& season = SeasonOf(pass);
  const GameContext context = ContextOfLastRun(_container, player);

  ConcreteRewards unclaimed;
  // Turns rewards into concrete ones now, so claiming the notification later needs no further
  // draw. Locked and Claimed rewards are left out, so an unpaid tier adds nothing.
  const auto keep = [&](MilestoneRewardStateType state, const Ref<const IPlayerReward>& reward) {
    if (state == Claimable) std::ranges::move(reward->CreateConcreteRewards(context), std::back_inserter(unclaimed));
  };
  for (std::size_t i = 0; i < MilestonesReached(pass, season); ++i) {
    keep(pass.Milestones[i].FreeRewardState, season.Milestones[i].FreeTierReward);
    keep(pass.Milestones[i].PaidRewardState, season.Milestones[i].PaidTierReward);
  }
  // The added 1 counts the season that is ending, which gives the same number the next season
  // stores as completed.
  return Make<SeasonPassEndedNotification>(
      pass.SeasonPassesCompletedAmount + 1, std::move(unclaimed),
      ConvertLeftOverSeasonPassCurrencyToHardCurrency(pass, season, _content.SeasonPassConfig().VaultCurrencyMaxLimit));
}

// ---- Operations

Reply<BaseNonGameResponse> GameApi::BuySeasonPass(BuySeasonPassRequest request) {
  return NonGameCommandWrapper(_gameContainer, std::move(request), &SeasonPassController::BuySeasonPass,
                               SyncRemotely::Yes);
}

Reply<ClaimSeasonPassMilestoneRewardResponse> GameApi::ClaimSeasonPassMilestoneReward(
    ClaimSeasonPassMilestoneRewardRequest request) {
  return NonGameCommandWrapper(_gameContainer, request, &SeasonPassController::ClaimSeasonPassMilestoneReward,
                               SyncRemotely::Yes);
}

Reply<ClaimEndOfSeasonPassNotificationResponse> GameApi::ClaimEndOfSeasonPassNotification(
    ClaimEndOfSeasonPassNotificationRequest request) {
  return ClaimNotification<EndOfSeasonPassNotificationHandler>(_gameContainer, request);
}

}  // namespace engine
