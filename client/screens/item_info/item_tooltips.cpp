/*
 * Opens a tooltip at a position on the screen and closes it at the next tap. The Show methods
 * prepare their tooltip and call Open, which resets the shared _closed and turns on the click
 * area. Close hides the tooltips and gives _closed, which ends the tasks that wait for it.
 */
#include "client/screens/item_info/item_tooltips.h"

#include "client/infra/content/assets/entity_assets.h"
#include "client/integration/rewards/client_rewards.h"
#include "client/ui/information/booster_tile.h"
#include "client/ui/rewards/reward_item_display.h"
#include "client/ui/text/rarity.h"
#include "client/ui/text/text.h"
#include "client/ui/tooltips/tooltip.h"
#include "client/utils/scene/node_extensions.h"
#include "engine/config/entities/booster_metadata.h"
#include "platform/scene/component_type.h"

namespace client {

platform::Task<> ItemToolTips::ShowBooster(const EntityBoosterAsset& booster, platform::Vector2 screenPosition) {
  _booster->Show(booster);
  _rarityDescription->SetText(EnumLocalization::GetTextWithStyle(booster.Data().Rarity, /*lightBg=*/true));
  Open(*_boosterTip, screenPosition);
  return _closed.Wait();
}

void ItemToolTips::ShowRewardPack(std::span<const ClientRewardData> rewards, platform::Vector2 screenPosition) {
  // The tiles of the previous pack have to go before those of the new one are added to the same
  // node.
  DestroyAllChildrenNow(*_rewards);
  _packTip->GetNode().SetActive(true);
  for (const ClientRewardData& reward : Aggregate(rewards)) {
    _needs->RewardTiles.CreateRewardItem(reward, *_rewards, RewardShowOptions{.AlreadySetInData = false});
  }
  Open(*_packTip, screenPosition);
}

platform::Task<bool> ItemToolTips::ShowRerollQuest(platform::Vector2 screenPosition) {
  Open(*_rerollQuestTip, screenPosition);
  co_await _closed.Wait();
  // Reads the wish and clears it in one step, so that the next tooltip starts with false again.
  co_return std::exchange(_wantsReroll, false);
}

void ItemToolTips::TryRerollQuest() {
  // Has to be set before Close, because giving _closed lets ShowRerollQuest go on and read it.
  _wantsReroll = true;
  Close();
}

void ItemToolTips::Open(ToolTipPlacement& tip, platform::Vector2 screenPosition) {
  // A tooltip closed earlier has already given its answer, even if nobody waited for it, as after
  // ShowRewardPack. Without the reset, a new wait could end at once.
  _closed.Reset();
  _clickArea->SetActive(true);
  tip.GetNode().SetActive(true);
  tip.SetToolTipPosition(screenPosition);
}

void ItemToolTips::Close() {
  _clickArea->SetActive(false);
  // Close isn't told which tooltip is open, so it hides all three.
  _boosterTip->GetNode().SetActive(false);
  _packTip->GetNode().SetActive(false);
  _rerollQuestTip->GetNode().SetActive(false);
  _closed.Give();
}

void ItemToolTips::Describe(platform::Description<ItemToolTips>& type) {
  type.Base<SingletonBase>()
      .Members<&ItemToolTips::_clickArea, &ItemToolTips::_boosterTip, &ItemToolTips::_booster,
               &ItemToolTips::_rarityDescription, &ItemToolTips::_packTip, &ItemToolTips::_rewards,
               &ItemToolTips::_rerollQuestTip>()
      .Tagged(platform::Operation::Of<&ItemToolTips::TryRerollQuest>())
      .Tagged(platform::Operation::Of<&ItemToolTips::Close>());
}

}  // namespace client
