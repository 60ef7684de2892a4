/*
 * Binds the season's state to the page while the page is enabled. A change of the season or the
 * store redraws the background, the vault and the offer, while a change of the milestones rebinds
 * the list or redraws one row. The list calls Spawn and Despawn, which keep _shownRows in step
 * with the rows in use. A tap on a reward passes through _claims, so claims run one after another,
 * and a successful one ends in the summary.
 */
#include "client/screens/season_pass/season_window.h"

#include <algorithm>

#include "client/contracts/screens/booster_popup.h"
#include "client/infra/content/assets/progress_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/screens/quests/earned_prizes.h"
#include "client/screens/season_pass/premium_offer.h"
#include "client/screens/season_pass/season_progress.h"
#include "client/state/quests/season_pass_context.h"
#include "client/ui/rewards/rewards_summary_window.h"
#include "client/ui/scroll/scroll_utils.h"
#include "platform/async/application.h"
#include "platform/scene/component_type.h"
#include "platform/text/localization.h"
#include "platform/ui/image.h"
#include "platform/ui/input/scroll_view.h"
#include "platform/ui/layout.h"

namespace client {

using namespace platform;

void SeasonPassWindowController::Awake() {
  _pool = GetScope().Own<Pool<Row>>(_rowTemplate, PoolSettings{.InitialSize = 6, .Group = "Season Pass Pool"});
  _pool->Initialize();
}

void SeasonPassWindowController::OnEnable() {
  MergeWithoutReturnValue(_needs->SeasonPass.SeasonPassDTOWithoutMilestones(), _needs->Sale.IsStoreOpen())
      .Subscribe([this] { OnSeasonPassChange(); })
      .AddTo(UntilDisabled());
  const auto& milestones = _needs->SeasonPass.MilestoneDTOs();
  // A new count changes what the list must hold, so all of it is bound again. A replaced milestone
  // keeps its index and needs only its own row.
  milestones.ObserveCountChanged().Subscribe([this] { Rebind(); }).AddTo(UntilDisabled());
  milestones.ObserveReplace()
      .Subscribe([this](const auto& change) { OnMilestoneChange(change.Index); })
      .AddTo(UntilDisabled());
  // Rows hold texts built in the previous language.
  TheLocalization().Localized.Add([this] { Rebind(); }).AddTo(UntilDisabled());
  // Changes made while the page was disabled reached none of these subscriptions, so the list is
  // bound afresh each time.
  Rebind();
  _needs->SeasonPass.SeasonPassDTOWithoutMilestones()
      .Subscribe([this] { ScrollToWhatIsNext().Forget(); })
      .AddTo(UntilDisabled());
}

// Saved on leaving, because RowModel compares with the last row seen while the page is open.
void SeasonPassWindowController::OnDisable() { _needs->SeasonPass.SaveLastSeasonPassMileStoneSeen(); }

void SeasonPassWindowController::OnSeasonPassChange() const {
  const SeasonPassContext::Season season = _needs->SeasonPass.SeasonPassDTOWithoutMilestones().Value();
  const bool canBuy = _needs->Sale.AllowedToBuyPremiumSeasonPass();
  // For an unpaid season, canBuy chooses between the first node and the third. Without a season
  // the last two are off.
  _whileOnSale->SetActive(canBuy);
  _whenBought->SetActive(season && season->DidPay);
  _whenNotOnSale->SetActive(season && !season->DidPay && !canBuy);
  // Both are switched off before the early return, so a season that has ended leaves no vault
  // behind.
  _openVault->GetNode().SetActive(false);
  _closedVault->GetNode().SetActive(false);
  if (!season) return;

  _background->SetPicture(_needs->Resources.GetSeasonPass(season->Id)->Background());
  const auto vault = SeasonPassVaultModel::Create(_needs->Resources, *season, canBuy);
  (vault.IsInVault ? _openVault : _closedVault)->Show(vault);
}

void SeasonPassWindowController::OnGetPremiumPassButtonClicked() { ShowPremiumPassDeal(_needs->Scenes).Forget(); }

// ---- The rows

SeasonPassMilestoneRowModel SeasonPassWindowController::RowModel(int index) const {
  // Built from the current values on each call, so a caller that has waited sees the present
  // state. The season must exist and the index must lie within the milestones.
  return SeasonPassMilestoneRowModel::Create(
      _needs->Resources, *_needs->SeasonPass.SeasonPassDTOWithoutMilestones().Value(),
      _needs->SeasonPass.MilestoneDTOs()[index], index, _needs->SeasonPass.LastMilestoneRowIndexSeen());
}

// The list is created only once in a frame, even if this is called several times.
void SeasonPassWindowController::Rebind() { _pooledScroll->Bind(*this, _needs->SeasonPass.MilestoneDTOs().Count()); }

void SeasonPassWindowController::OnMilestoneChange(int index) {
  // A milestone without a row needs nothing now, because Spawn draws it from current data later.
  if (!_shownRows.contains(index)) return;
  _shownRows.at(index)->Show(
      RowModel(index), [this, index](SeasonPassMilestoneType tier) { OnMilestoneClaimClicked(index, tier).Forget(); });
}

void SeasonPassWindowController::Spawn(int index, Node& container) {
  // Stored before drawing, since OnMilestoneChange skips an index that isn't in the map.
  _shownRows[index] = _pool->Spawn(container);
  OnMilestoneChange(index);
}

// Removes the entry while handing the row back, so a later change can't draw into a row that the
// pool has again. The index must have been spawned before.
void SeasonPassWindowController::Despawn(int index) { _pool->Despawn(*_shownRows.extract(index).mapped()); }

// Scrolls to the first reward that can be claimed, or else to the last milestone that was reached.
Task<> SeasonPassWindowController::ScrollToWhatIsNext() {
  co_await Application::Loop().DelayFrames(2);  // then the list has its rows
  if (!IsActiveAndEnabled()) co_return;
  // The list may still be bound to an older count. The smaller number keeps the index valid for
  // both.
  const int count = std::min(_pooledScroll->ItemsCount().Value(), _needs->SeasonPass.MilestoneDTOs().Count());
  if (count == 0) co_return;
  // If rows 0 to 3 are highlighted and only row 2 has something to claim, this stops at 2. With
  // nothing to claim it stops at 3, because row 4 isn't highlighted.
  int index = 0;
  while (index + 1 < count && !RowModel(index).HasClaimable() && RowModel(index + 1).IsHighlighted) ++index;

  // The sizes read below are right only after the layout has settled.
  SettleLayout();
  ScrollView& list = _pooledScroll->ScrollRect();
  // Keeps one row visible above the target. With rows 100 high, index 5 gives 400, and indexes 0
  // and 1 both give 0. If the content is 900 high and the viewport 600, the limit of 300 wins, so
  // the list doesn't move past its end.
  const float above = std::max(static_cast<float>(index) - 1, 0.f) * _pooledScroll->ItemHeight();
  const float farthest = std::max(list.Content().Size().Y - list.Viewport().Size().Y, 0.f);
  list.Content().SetAnchoredPosition({0, std::min(above, farthest)});
}

// ---- Claims

Task<> SeasonPassWindowController::OnMilestoneClaimClicked(int index, SeasonPassMilestoneType tier) {
  const Hold turn = co_await _claims.Acquire();  // the last reward may still be flying
  if (IsDestroyed() || RowModel(index).Item(tier).MilestoneRewardState != engine::MilestoneRewardStateType::Claimable)
    co_return;  // it was tapped twice
  // Lives until this coroutine ends, so what the claim puts into it stays held through the popup
  // and the summary.
  EarnedPrizes::HeldCounters counters;
  const ClientRewards rewards = co_await _needs->Prizes.ClaimMilestone(index, tier, counters);
  // The check for empty also matters below, because all_of is true for an empty list and would
  // open the booster popup for nothing.
  if (rewards.empty() || IsDestroyed()) co_return;
  const auto isBooster = [](const ClientRewardData& reward) {
    return reward.ClientRewardType == ClientRewardType::InGameResourceGainBooster;
  };
  // A booster together with another kind of reward goes straight to the summary.
  if (std::ranges::all_of(rewards, isBooster)) co_await ShowBoosterPopup(_needs->Scenes);
  if (!IsDestroyed()) co_await _rewardsSummaryWindow->ShowSummary(rewards);
}

void SeasonPassWindowController::Describe(Description<SeasonPassWindowController>& type) {
  using Self = SeasonPassWindowController;
  type.Members<&Self::_rowTemplate, &Self::_pooledScroll, &Self::_background, &Self::_openVault, &Self::_closedVault,
               &Self::_rewardsSummaryWindow, &Self::_whileOnSale, &Self::_whenBought, &Self::_whenNotOnSale>()
      .Tagged(Operation::Of<&Self::OnGetPremiumPassButtonClicked>());
}

}  // namespace client
