/*
 * Fills one panel with a price and a row of reward tiles joined by plus icons, and exposes the
 * click of its button. The panel knows nothing of payment: whoever shows it subscribes to the
 * click.
 */
#include "client/screens/revive/revive_offer.h"

#include "client/ui/rewards/reward_item_display.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "platform/scene/component_type.h"
#include "platform/ui/input/button.h"
#include "platform/ui/label.h"

namespace client {

void ReviveOfferController::Describe(platform::Description<ReviveOfferController>& type) {
  type.Members<&ReviveOfferController::_priceText, &ReviveOfferController::_buyButton,
               &ReviveOfferController::_rewardsContainer, &ReviveOfferController::_plusIcon>();
}

const platform::Event<>& ReviveOfferController::BuyButtonClicked() const { return _buyButton->Clicked; }

void ReviveOfferController::SetPrice(std::string price) const { _priceText->SetText(std::move(price)); }

// Meant for one call: tiles are added to those already there, and the scale is multiplied onto the
// current one.
void ReviveOfferController::Show(const ReviveOfferViewModel& offer) {
  GetNode().SetActive(true);
  SetPrice(offer.Price);
  if (offer.Rewards.empty()) {
    CrashlyticsBridge::LogException(" " + GetNode().Name() + " : No rewards to present, not suppose to happend");
  }
  for (const ClientRewardData& reward : offer.Rewards) {
    // Compares addresses to find the first reward, so three rewards get two icons, each between
    // tiles.
    if (&reward != &offer.Rewards.front()) _plusIcon.Instantiate(*_rewardsContainer);
    _needs->RewardTiles.CreateRewardItem(reward, *_rewardsContainer)->LetterSmallForVellum();
  }
  // Makes more than two rewards smaller, because there is room for two.
  const float scale = _rewardsContainer->LocalScale().X * 2 / std::max<float>(2, offer.Rewards.size());
  // From a scale of 1, four rewards give 1 * 2 / 4 = 0.5, while one or two keep 1.
  _rewardsContainer->SetLocalScale({scale, scale, 1});
}

}  // namespace client
