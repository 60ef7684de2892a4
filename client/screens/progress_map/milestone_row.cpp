/*
 * Fills one row of the map according to the type of its milestone. Rows are pooled, so
 * HandleDataInternal first removes what the previous milestone left, then sets the animator's
 * state and fills the parts for the new type. Symbols and relics are the exception: their tiles
 * are created asynchronously and may be ready only after the row has moved on to another
 * milestone.
 */
#include "client/screens/progress_map/milestone_row.h"

#include <algorithm>

#include "client/infra/content/assets/world_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/ui/rewards/reward_item_display.h"
#include "client/ui/text/text.h"
#include "client/ui/tiles/tile_list.h"
#include "client/utils/scene/node_extensions.h"
#include "platform/scene/component_type.h"
#include "platform/ui/image.h"

namespace client {
namespace {

using MilestoneView = PlayerProgressionMapMilestoneView;

}  // namespace

void MilestoneView::Describe(platform::Description<MilestoneView>& type) {
  type.Members<&MilestoneView::_levelText, &MilestoneView::_levelName, &MilestoneView::_stateAnimator,
               &MilestoneView::_featureAreas, &MilestoneView::_heroIcon, &MilestoneView::_heroName,
               &MilestoneView::_rewardsArea, &MilestoneView::_rewardInWords, &MilestoneView::_rewardsInWords,
               &MilestoneView::_unlockedEntitiesHolder>();
}

void MilestoneView::HandleDataInternal() {
  DestroyPreviousChildren();
  _stateAnimator->SetState(GetModel().Type);
  _stateAnimator->SetBool("IsLocked", GetModel().IsLocked);
  ShowLevelRewards(GetModel());
}

// Clears the parts to which children are added. The texts, the hero's picture and the feature
// areas need no clearing, because they are overwritten when a row of their type is shown.
void MilestoneView::DestroyPreviousChildren() const {
  _unlockedEntitiesHolder->Show({});
  DestroyAllChildrenNow(*_rewardsArea);
  DestroyAllChildrenNow(*_rewardsInWords);
}

// Each type reads only its own part of the model. A row of type UnlockNewHero must have a hero in
// its unlocks, because the pointer is used unchecked.
void MilestoneView::ShowLevelRewards(const PlayerProgressionMapMilestoneModel& model) {
  using enum PlayerProgressionMapType;
  const auto& unlocks = model.RewardsAndUnlocks;
  switch (model.Type) {
    case PlayerLevel:
      // Level indices start at 0, but players see levels from 1: index 4 is shown as 5.
      _levelName->SetParams(model.NeededPlayerLevelIndex + 1);
      return _levelText->SetText(std::to_string(model.NeededPlayerLevelIndex + 1));
    case UnlockNewHero:
      _heroIcon->SetPicture(unlocks->HasNewHeroUnlocked->Sprite());
      return _heroName->SetText(unlocks->HasNewHeroUnlocked->Name());
    case Rewards:
      return ShowRewards(ToClientRewards(unlocks->Rewards, _needs->Resources));
    case UnlockFeature:
      // Goes through all areas and not just the unlocked ones, so that those of the previous
      // milestone are switched off.
      for (const auto& [feature, area] : _featureAreas) area->SetActive(unlocks->UnlockedFeatures.Contains(feature));
      return;
    case UnlockSymbols:
    case UnlockRelics:
      return ShowEntities(model.UnlockedEntities).Forget();
  }
}

// One or two rewards are shown with words. From three on they become tiles, which shrink to fit
// the row: three or four keep their full size, and five are scaled to 4.3 / 5 = 0.86. An empty
// list shows nothing.
void MilestoneView::ShowRewards(const ClientRewards& rewards) const {
  constexpr std::size_t MostInWords = 2;
  if (rewards.size() > MostInWords) {
    constexpr float MostAtFullSize = 4.3f;  // the number of tiles with enough room for their names
    const float scale = std::min(1.0f, MostAtFullSize / static_cast<float>(rewards.size()));
    _rewardsArea->SetLocalScale({scale, scale, 1});
    for (const auto& tile :
         _needs->RewardTiles.CreateRewardItems(rewards, *_rewardsArea, {}, /*alreadySetInData=*/false))
      tile->LetterSmallForVellum();
    return;
  }
  for (const ClientRewardData& reward : rewards) {
    const auto tile = _rewardInWords.Instantiate(*_rewardsInWords).GetInChildren<RewardItemDisplay>();
    tile->Show({reward}, {.AlreadySetInData = false}).Forget();
    tile->LetterForVellum();
    tile->ShowPurpose();
  }
}

// The list is taken by value because the coroutine outlives the call. A reference into the model
// could become invalid once the row gets other data. The copy also serves to recognise whether the
// row still shows the same milestone.
platform::Task<> MilestoneView::ShowEntities(std::vector<platform::Ptr<const IBaseEntityAsset>> entities) {
  std::vector<EntityUIOptionModel> tiles;
  for (const auto& entity : entities) {
    tiles.push_back(
        co_await _needs->TileModels.Create(OptionalEntityInstance(*entity), /*showAsUnlockedAlways=*/false));
  }
  // The row may have been scrolled away meanwhile, and may show another milestone now.
  if (!IsDestroyed() && GetModel().UnlockedEntities == entities) _unlockedEntitiesHolder->Show(tiles);
}

}  // namespace client
