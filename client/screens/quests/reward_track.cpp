/*
 * Draws the track of rewards, with one tile for each entry as far as there are tiles.
 * QuestRewardTrackView passes entry i of the model to tile i and sets the total and the slider. A
 * claim arrives by the same index and starts the effects of that tile. The tile's tick comes from
 * the next Show, not from OnClaimSuccess.
 */
#include "client/screens/quests/reward_track.h"

#include "platform/scene/component_type.h"

namespace client {

using namespace platform;

void QuestRewardTrackObjectiveView::Show(const QuestRewardTrackObjectiveModel& model) {
  // Gives the display exactly one reward, on which OnClaimSuccess relies. Nothing waits for the
  // task.
  _rewardItemDisplay
      ->Show({ToClientReward(model.Reward, _needs->Resources)}, {.AlreadySetInData = false, .ShowOnClick = true})
      .Forget();
  _rewardItemDisplay->LetterSmallForVellum();
  using enum QuestRewardTrackStateType;
  // IsClaimed is tested first, because a claimed entry is also completed and would otherwise look
  // ready to be claimed.
  _stateAnimator->SetState(model.IsClaimed ? Claimed : model.IsCompleted ? ReadyToBeClaimed : NotClaimed);
}

void QuestRewardTrackObjectiveView::OnClaimSuccess() const {
  _claimParticles.InstantiateNode(*_particleArea);
  // Needs an earlier Show, since `front()` on an empty list is undefined.
  const ClientRewardData& reward = _rewardItemDisplay->RewardsData().front();
  using enum ClientRewardType;
  // Other kinds of reward get the particles only.
  if (reward.ClientRewardType != EquipmentChest && reward.ClientRewardType != SeasonPassCurrency) return;
  // A copy flies away, because the tile itself stays and gets a tick.
  const Weak<RewardItemDisplay> twin = _needs->RewardTiles.CreateRewardItem(reward, GetNode());
  // Gives the copy the tile's own scale, so that it starts at the same size.
  twin->GetNode().SetLocalScale(_rewardItemDisplay->GetNode().LocalScale());
  twin->FlyAndDestroy().Forget();
}

void QuestRewardTrackObjectiveView::Describe(Description<QuestRewardTrackObjectiveView>& type) {
  using Self = QuestRewardTrackObjectiveView;
  type.Members<&Self::_rewardItemDisplay, &Self::_stateAnimator, &Self::_particleArea, &Self::_claimParticles>();
}

void QuestRewardTrackView::Show(const QuestRewardTrackModel& model) {
  // Goes over the tiles, not the entries: with 5 tiles and 3 entries the last two are hidden, and
  // with 7 entries the last two have no tile.
  for (std::size_t i = 0; i < _objectives.size(); ++i) {
    _objectives[i]->GetNode().SetActive(i < model.Models.size());
    if (i < model.Models.size()) _objectives[i]->Show(model.Models[i]);
  }
  // Counts the whole model, including entries without a tile.
  _rewardsAmount->SetParams(model.CountCompleted(), std::ssize(model.Models));
  _slider->SetValue(model.Completion);
}

void QuestRewardTrackView::OnClaimSuccess(std::size_t objective) const {
  // The index comes from the model, which may have more entries than there are tiles.
  if (objective < _objectives.size()) _objectives[objective]->OnClaimSuccess();
}

void QuestRewardTrackView::Describe(Description<QuestRewardTrackView>& type) {
  type.Members<&QuestRewardTrackView::_objectives, &QuestRewardTrackView::_rewardsAmount,
               &QuestRewardTrackView::_slider>();
}

}  // namespace client
