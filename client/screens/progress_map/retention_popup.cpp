/*
 * Turns the player's retention milestones and count of played days into row models sorted by day,
 * and shows them in a popup where due rewards are claimed. Sync rebuilds the models, updates the
 * row of each day and remembers the first claimable milestone. It runs through the subscription to
 * the played days and again after a successful claim. The buttons in the rows and the popup's own
 * button end in the same Claim method, which lets one request run at a time.
 */
#include "client/screens/progress_map/retention_popup.h"

#include <fmt/format.h>

#include "client/contracts/meta_engine_bridge.h"
#include "client/contracts/screens/progress_map.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/answers.h"
#include "client/integration/mirrors/player_data.h"
#include "client/state/quests/retention_milestones.h"
#include "client/ui/rewards/reward_item_display.h"
#include "client/ui/text/text.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "client/utils/scene/node_extensions.h"
#include "engine/dto/responses/claim_responses.h"
#include "engine/model/requests/claim_requests.h"
#include "platform/scene/component_type.h"
#include "platform/ui/input/button.h"

namespace client {

namespace SceneConsts {
constexpr SceneName RetentionMilestoneReward = "RetentionMilestoneReward";
}

using platform::Task;

namespace {

using RetentionItem = RetentionMilestoneRewardItem;
using RetentionPopup = RetentionMilestoneRewardPopup;
using RetentionState = RetentionMilestoneRewardItemStateType;

// Claimed is tested first, so a reward that is both claimed and due doesn't become claimable
// again. If the first two of four milestones are due and the first is claimed, the states are
// Claimed, Claimable, NextToBeClaimable and Unclaimable.
RetentionState StateOf(const engine::RetentionMilestoneDTO& milestone, bool isDue, bool isPreviousDue) {
  if (milestone.Claimed) return RetentionState::Claimed;
  if (isDue) return RetentionState::Claimable;
  return isPreviousDue ? RetentionState::NextToBeClaimable : RetentionState::Unclaimable;
}

}  // namespace

std::vector<RetentionMilestoneRewardItemModel> RetentionMilestoneRewardItemModel::CreateAll(
    const std::vector<engine::RetentionMilestoneDTO>& milestones, std::int32_t daysPlayed) {
  // Sorts by day and keeps milestones that share a day. The entries refer to the caller's vector,
  // so nothing is copied for the sorting.
  std::multimap<std::int32_t, const engine::RetentionMilestoneDTO&> byDay;
  for (const auto& milestone : milestones) byDay.emplace(milestone.RequiredLoginDays, milestone);
  std::vector<RetentionMilestoneRewardItemModel> items;
  // Starts as true so that the first row becomes NextToBeClaimable when no milestone is due yet.
  bool isPreviousDue = true;
  for (const auto& [days, milestone] : byDay) {
    const bool isDue = RetentionMilestoneRewardContext::IsDue(milestone, daysPlayed);
    // IsDueTomorrow asks the same rule with one more day and is set where the answer changes from
    // no to yes.
    items.push_back({.Id = milestone.Id,
                     .DayCount = days,
                     .Rewards = milestone.Rewards,
                     .StateType = StateOf(milestone, isDue, isPreviousDue),
                     .IsDueTomorrow = !isDue && RetentionMilestoneRewardContext::IsDue(milestone, daysPlayed + 1)});
    // Remembers whether the row was due, not its state. The first row that isn't due follows a due
    // one, and the rows behind it see a predecessor that isn't due.
    isPreviousDue = isDue;
  }
  return items;
}

// ---- A day's row

void RetentionItem::Describe(platform::Description<RetentionItem>& type) {
  type.Members<&RetentionItem::_dayCountText, &RetentionItem::_claimButton, &RetentionItem::_stateAnimator,
               &RetentionItem::_rewardItemHolder>();
}

void RetentionItem::Show(const RetentionMilestoneRewardItemModel& model) {
  // DayCount is the number of days that must have passed, while the text counts from one: 0 is
  // shown as day 1, and 6 as day 7.
  _dayCountText->SetParams(model.DayCount + 1);
  // A claim is celebrated only if the player has seen the row before it was claimed.
  if (model.StateType == RetentionState::Claimable) _stateAnimator->SetBool("IsFresh", true);
  // IsFresh isn't cleared here. A row shown as claimable therefore still has it when a later call
  // shows the row as claimed.
  _stateAnimator->SetBool("IsDueTomorrow", model.IsDueTomorrow);
  _stateAnimator->SetState(model.StateType);
  // Rows are shown again after a claim or a new day, so the old tiles must go first or they would
  // pile up.
  DestroyAllChildrenNow(*_rewardItemHolder);
  for (const auto& tile : _needs->RewardTiles.CreateRewardItems(ToClientRewards(model.Rewards, _needs->Resources),
                                                                *_rewardItemHolder, {}, /*alreadySetInData=*/false))
    tile->LetterSmallForVellum();

  // The old subscription goes before the state is checked. A row that has been claimed stops
  // raising the event, and repeated calls don't leave several handlers on one button.
  _claiming.Dispose();
  if (model.StateType == RetentionState::Claimable)
    _claiming = _claimButton->Clicked.Add([this, id = model.Id] { ClaimButtonClicked.Invoke(id); });
}

// ---- The popup

Task<> ShowRetentionMilestoneReward(ScenesController& scenes) {
  // A second request opens no second popup but waits until the open one is unloaded.
  if (scenes.GetLoadedSceneController(SceneConsts::RetentionMilestoneReward))
    return scenes.WaitUntilSceneIsUnloaded(SceneConsts::RetentionMilestoneReward);
  return ShowChoicePopup<RetentionPopup>(scenes, SceneConsts::RetentionMilestoneReward);
}

Task<> RetentionMilestoneStep::TryShow(PopupMoment) { return _needs.Retention.TryShowFromLogin(_needs.Scenes); }

void RetentionPopup::Describe(platform::Description<RetentionPopup>& type) {
  type.Base<ChoicePopup>()
      .Members<&RetentionPopup::_daysPlayedText, &RetentionPopup::_thanksButton, &RetentionPopup::_claimButton,
               &RetentionPopup::_itemTemplate, &RetentionPopup::_retentionMilestoneRewardHolder>();
}

// Checks the played days before subscribing, because Sync dereferences them. Both subscriptions
// are local and end with the conversation.
Task<> RetentionPopup::Converse() {
  if (!_needs->Retention.DaysPlayed().Value())
    co_return CrashlyticsBridge::LogException("RetentionMilestoneRewardPopupSceneController DaysPlayed is null");
  const platform::Subscription days = _needs->Retention.DaysPlayed().Subscribe([this] { Sync(); });
  // Sync shows this button only while _firstClaimable is set, which is why value() can be taken
  // here.
  const platform::Subscription claims = _claimButton->Clicked.Add([this] { Claim(_firstClaimable.value()).Forget(); });
  co_await NextChoice();
}

void RetentionPopup::Sync() {
  const auto& milestones = _needs->Retention.LastPlayerRetentionMilestonesDto();
  if (!milestones) return;
  const std::int32_t daysPlayed = *_needs->Retention.DaysPlayed().Value();
  // Pads to two digits: 7 becomes 07, and 12 stays 12.
  _daysPlayedText->SetParams(fmt::format("{:02}", daysPlayed));
  _firstClaimable.reset();
  for (const auto& item : RetentionMilestoneRewardItemModel::CreateAll(milestones->Milestones, daysPlayed)) {
    RowOfDay(item.DayCount).Show(item);
    // The models come sorted by day, so the first match is the earliest reward. After it has been
    // claimed, the next Sync moves on to the following one.
    if (!_firstClaimable && item.StateType == RetentionState::Claimable) _firstClaimable = item.Id;
  }
  // Exactly one of the two buttons is visible: claim while something is left to claim, thanks
  // otherwise.
  _claimButton->GetNode().SetActive(_firstClaimable.has_value());
  _thanksButton->GetNode().SetActive(!_firstClaimable);
}

// Creates a row when its day is first needed and reuses it later. The event is subscribed on
// creation alone, so showing a row again adds no second handler.
RetentionItem& RetentionPopup::RowOfDay(std::int32_t dayCount) {
  platform::Weak<RetentionItem>& row = _rows[dayCount];
  if (!row) {
    row = _itemTemplate.Instantiate(*_retentionMilestoneRewardHolder);
    row->ClaimButtonClicked.Add([this](platform::Guid id) { Claim(id).Forget(); }).AddTo(UntilDestroyed());
  }
  return *row;
}

Task<> RetentionPopup::Claim(platform::Guid id) {
  // Clicks during a running claim are dropped, not queued, whichever button they come from.
  if (std::exchange(_isClaiming, true)) co_return;
  const platform::Hold claiming([this] { _isClaiming = false; });
  engine::ClaimRetentionMilestoneRequest request;
  request.MilestoneId = id;
  const auto response = co_await _needs->MetaBridge.ClaimRetentionMilestone(request);
  // On a refusal the result is logged and the rows stay as they are.
  if (!ApplyPlayer(*response, _needs->PlayerData, OnRefusal::KeepQuiet)) {
    co_return CrashlyticsBridge::LogException(fmt::format("Unable to claim retention milestone {0}, {1}", id.ToString(),
                                                          platform::ToString(response->Result)));
  }
  // The popup may have been closed while the request was running, and then there are no rows left
  // to update.
  if (!IsDestroyed()) Sync();
}

}  // namespace client
