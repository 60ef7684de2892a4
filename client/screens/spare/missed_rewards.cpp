/*
 * Shows the missed rewards as tiles, waits for a button, and then lets the tiles fly away before
 * the popup ends. The choice isn't examined, so whichever button is pressed leads to the flights.
 */
#include "client/screens/spare/missed_rewards.h"

#include "client/ui/rewards/reward_item_display.h"
#include "client/utils/async/pause.h"
#include "platform/async/task_extensions.h"
#include "platform/scene/component_type.h"

namespace client {

using namespace platform;

Task<> ShowNeededToBeClaimedScene(ScenesController& scenes, ClientRewards rewards) {
  return ShowChoicePopup<MissedRewardsPopup>(scenes, "ClaimPreviousQuestsPopup", std::move(rewards));
}

void MissedRewardsPopup::Describe(Description<MissedRewardsPopup>& type) {
  type.Base<ChoicePopup>().Members<&MissedRewardsPopup::_rewardsContainer, &MissedRewardsPopup::_place>();
}

Task<> MissedRewardsPopup::Converse(ClientRewards rewards) {
  std::vector<Weak<RewardItemDisplay>> tiles;
  for (const ClientRewardData& reward : rewards) {
    tiles.push_back(_needs->RewardTiles.CreateRewardItem(reward, _place.Instantiate(*_rewardsContainer)));
    tiles.back()->LetterForVellum();
  }
  co_await NextChoice();

  std::vector<Task<>> flights;
  // The flights are gathered and awaited together, so that no tile's flight has to wait for the
  // previous tile's to end.
  for (const Weak<RewardItemDisplay>& tile : tiles) flights.push_back(tile->FlyAndDestroy());
  co_await UnlessClosed(WhenAll(std::move(flights)));
}

}  // namespace client
