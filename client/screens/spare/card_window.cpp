/*
 * Opens one chest after another in the same window until the player goes on without buying. For
 * each opening, Show first runs ShowCards, which turns the rewards over one by one, and then
 * ShowSummary, which returns the next opening, or null to end the loop. The steps wait for the
 * player through a local Answer and a button subscription that ends with its scope, so a tap
 * counts just for the step that is listening at that moment.
 */
#include "client/screens/spare/card_window.h"

#include "client/analytics/events/offers_exposure.h"
#include "client/infra/content/assets/equipment_asset.h"
#include "client/infra/content/assets/shop_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/state/tutorial/tutorial_global_events.h"
#include "client/ui/rewards/reward_item_display.h"
#include "client/ui/rewards/rewards_summary_window.h"
#include "client/ui/text/rarity.h"
#include "client/ui/text/text.h"
#include "client/utils/animation/awaitable_state.h"
#include "client/utils/async/pause.h"
#include "platform/async/answer.h"
#include "platform/motion/animator.h"
#include "platform/scene/component_type.h"
#include "platform/ui/image.h"
#include "platform/ui/input/button.h"
#include "platform/ui/label.h"

namespace client {

using namespace platform;

void ChestOpenWindow::Describe(Description<ChestOpenWindow>& type) {
  using Self = ChestOpenWindow;
  type.Members<&Self::_screenButton, &Self::_chestAnimator, &Self::_chestImage, &Self::_rewardAmountRemainingText,
               &Self::_itemAnimation, &Self::_currentReward, &Self::_nameText, &Self::_rewardsSummaryWindow,
               &Self::_moreChestArea, &Self::_moreChestNewPrice, &Self::_moreChestOldPrice, &Self::_getMoreChestButton,
               &Self::_continueButton, &Self::_skipTimeMultiplier>();
}

// The first opening must not be null, because it is read before the loop tests it.
Task<> ChestOpenWindow::Show(Opening opening) {
  // Read in advance, since the loop replaces `opening` and leaves it null.
  const std::optional<Guid> tutorialsRelic =
      opening->IsExitForced ? opening->FirstTimeOpenFreeUpgradePermaItemId : std::nullopt;
  GetNode().SetActive(true);
  while (opening) {
    co_await ShowCards(opening);
    opening = co_await ShowSummary(opening);
  }
  GetNode().SetActive(false);
  if (tutorialsRelic) _needs->TutorialEvents.OnFirstChestOpenedFinished(*tutorialsRelic);
}

Task<> ChestOpenWindow::ShowCards(Opening opening) {
  std::size_t remaining = opening->Rewards.size();
  _chestImage->SetPicture(opening->ChestData->Icon());
  _rewardAmountRemainingText->SetText(std::to_string(remaining));
  _chestAnimator->GetNode().SetActive(true);
  co_await WaitForTap();
  _chestAnimator->SetTrigger("Open");
  co_await UnlessClosed(GetAwaitableFinishState(*_chestAnimator)->GetTaskPostLastUpdate());
  for (const ClientRewardData& reward : opening->Rewards) {
    // Counts down before the card appears, so the label tells how many are still in the chest.
    // With three rewards it reads 3 on the closed chest, then 2, 1 and 0.
    _rewardAmountRemainingText->SetText(std::to_string(--remaining));
    _chestAnimator->SetTrigger("NextCard");
    co_await ShowCurrentCard(reward);
  }
  _chestAnimator->GetNode().SetActive(false);
}

// While a card is turning, a tap only makes it faster.
Task<> ChestOpenWindow::ShowCurrentCard(ClientRewardData reward) {
  // Looked up before the reward is moved into the display. A reward without a relic gets an empty
  // name, which also clears the name of the card before.
  const auto relic = reward.TypeId ? _needs->Resources.GetEquipment(*reward.TypeId) : nullptr;
  _itemAnimation->GetNode().SetActive(true);
  // A tap on the previous card may have left the higher speed.
  _itemAnimation->SetSpeed(1);
  _nameText->SetText(relic ? relic->Name() : "");
  _currentReward->Show({std::move(reward)}).Forget();
  {
    // The block ends this subscription as soon as the card has turned. A tap during the turn
    // therefore doesn't dismiss the card: that takes another one, in WaitForTap.
    const Subscription hurrying = _screenButton->Clicked.Add([this] { _itemAnimation->SetSpeed(_skipTimeMultiplier); });
    co_await UnlessClosed(GetAwaitableFinishState(*_itemAnimation)->GetTaskPostLastUpdate());
  }
  co_await WaitForTap();
  _itemAnimation->GetNode().SetActive(false);
}

auto ChestOpenWindow::ShowSummary(Opening opening) -> Task<Opening> {
  Answer<> allShown;
  // Runs on while the player is asked about another chest, and is awaited only at the end. The
  // callback refers to the local `allShown`, so this coroutine must not end before it has been
  // called.
  const Task<> summary =
      _rewardsSummaryWindow->ShowSummary(opening->Rewards, /*showInfoOnClick=*/true, [&] { allShown.Give(); });
  co_await allShown.Wait();
  opening->Coins.Dispose();
  opening->ChestExperience.Dispose();
  const Opening next = co_await TryShowDiscountChest(opening);
  // Comes after the player's answer, so that the rewards stay on view during the decision. The
  // summary then has to finish before the next chest can start.
  _rewardsSummaryWindow->SkipWait();
  co_await UnlessClosed(summary);
  co_return next;
}

auto ChestOpenWindow::TryShowDiscountChest(Opening opening) -> Task<Opening> {
  // With a forced exit or without a next price, the window still waits for the continue button.
  // The answer can be ignored, because the buy button is hidden.
  if (opening->IsExitForced || !opening->NextPrice) {
    co_await AskForAnother(std::nullopt, 0);
    co_return nullptr;
  }
  const std::string name = opening->ChestData->NonLocalizedName();
  const auto exposure = Make<AnalyticsOffersExposurePrepare>(
      _needs->Analytics,
      AnalyticsOffersExposureEvent(AnalyticsOffersExposureSourceType::ChestOpenWindowDiscountChest, name, name, 0));
  // Disposes the exposure on both ways out: after a refusal, and after the purchase has been
  // awaited. The lambda keeps its own pointer to it.
  const Hold reported([exposure] { exposure->Dispose(); });
  // Null ends the loop in Show.
  if (!co_await AskForAnother(opening->NextPrice, opening->OriginalPrice)) co_return nullptr;
  co_return co_await _needs->PurchaseChest.TryPurchaseDiscountedChest(opening, exposure);
}

// If there is no price, the player can only continue.
Task<bool> ChestOpenWindow::AskForAnother(std::optional<std::int32_t> price, std::int32_t originalPrice) {
  _moreChestArea->SetActive(true);
  _getMoreChestButton->GetNode().SetActive(price.has_value());
  _moreChestNewPrice->SetParams(price.value_or(0));
  // Shows the old price only if it is higher: for 80 instead of 100, but not for 100 and 100.
  // Without a price, the first test keeps the second from reading it.
  _moreChestOldPrice->GetNode().SetActive(price && originalPrice > *price);
  _moreChestOldPrice->SetParams(originalPrice);

  // Declared before the subscriptions, so it is destroyed after them, and their lambdas can't
  // refer to an answer that is gone.
  Answer<bool> wantsAnother;
  const Subscription buying = _getMoreChestButton->Clicked.Add([&] { wantsAnother.Give(true); });
  const Subscription leaving = _continueButton->Clicked.Add([&] { wantsAnother.Give(false); });
  const bool answer = co_await wantsAnother.Wait();
  _moreChestArea->SetActive(false);
  co_return answer;
}

// Listens from the moment of the call, so earlier taps aren't remembered.
Task<> ChestOpenWindow::WaitForTap() const {
  Answer<> tap;
  const Subscription listening = _screenButton->Clicked.Add([&] { tap.Give(); });
  co_await tap.Wait();
}

}  // namespace client
