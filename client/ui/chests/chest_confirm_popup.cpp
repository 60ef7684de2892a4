/*
 * Runs the popup as one coroutine: it fills in the chest's details, waits for an answer, takes the
 * payment step if needed, rolls up and returns the result. During the wait, changes of the shop's
 * data or of the free chest's cooldown redraw the stock and the button. The price matters only
 * while the player has none of these chests.
 */
#include "client/ui/chests/chest_confirm_popup.h"

#include "client/analytics/events/offers_exposure.h"
#include "client/contracts/visual_resource_type.h"
#include "client/infra/content/assets/shop_assets.h"
#include "client/integration/mirrors/player_data.h"
#include "client/state/adverts/ads_manager.h"
#include "client/state/chests/chest_stock.h"
#include "client/state/chests/gacha_level.h"
#include "client/state/shop/shop_context.h"
#include "client/state/store/free_chest_controller.h"
#include "client/state/store/gem_payment.h"
#include "client/state/tutorial/tutorial_global_events.h"
#include "client/ui/chests/chest_contents.h"
#include "client/ui/chests/gacha_progress_bar.h"
#include "client/ui/fader/ui_fader.h"
#include "client/ui/text/currency.h"
#include "client/ui/text/terms/words.h"
#include "client/ui/text/text.h"
#include "client/ui/windows/rolling_popup.h"
#include "client/utils/async/pause.h"
#include "client/utils/time/time_texts.h"
#include "engine/config/shop/relic_chest.h"
#include "platform/async/answer.h"
#include "platform/scene/component_type.h"
#include "platform/ui/image.h"
#include "platform/ui/input/button.h"
#include "platform/ui/label.h"

namespace client {

using namespace platform;

void ChestConfirmPopup::Describe(Description<ChestConfirmPopup>& type) {
  using Self = ChestConfirmPopup;
  type.Members<&Self::_titleText, &Self::_image, &Self::_description, &Self::_contents, &Self::_gachaEXPText,
               &Self::_amountText, &Self::_advertsText, &Self::_confirmButton, &Self::_onButtonText,
               &Self::_watchAdArea, &Self::_closeButtons>();
}

Task<bool> ChestConfirmPopup::ShowConfirmPopUp(PurchasableChestModel chest,
                                               Ref<AnalyticsOffersExposurePrepare> exposure) {
  UiFader& fader = *GetNode().Get<UiFader>();
  GetNode().SetActive(true);
  fader.DisplayImmediate();
  const RelicChestAsset& asset = *chest.ChestAsset;
  _titleText->SetText(asset.Name());
  _image->SetPicture(asset.Icon());
  _description->SetText(asset.DescriptionText());
  const std::int32_t level = _needs->GachaLevel.GachaLevelIndex().Data().Value();
  _contents->Show(GachaLevelInfoModel::Create(level, asset));
  // The last level has no further experience to collect. If the last index is 4, the text can
  // appear at levels 0 to 3 and is hidden at 4.
  _gachaEXPText->GetNode().SetActive(asset.Data().XpForOpening > 0 && level < LastGachaLevelIndex(_needs->Resources));
  _gachaEXPText->SetParams(asset.Data().XpForOpening);

  bool canOpen = co_await AwaitConfirmation(chest);
  // Counts the stock after the answer, since it may have changed while the popup was open. A chest
  // in stock costs no gems; without one, the payment step decides, so a confirmation can still end
  // as false.
  if (canOpen && ChestsInStock(_needs->PlayerData, chest.ChestId()) == 0) {
    canOpen =
        co_await HandlePayWithGems(_needs->PlayerData, _needs->Store, chest.Price, _needs->Toasts, std::move(exposure));
  }
  // Reached after a refusal as well as after a confirmation, and only once the payment step is
  // over.
  _needs->TutorialEvents.OnTutorialButtonClicked();
  // The popup may have been destroyed during the waits above, and then its node and fader must not
  // be touched.
  if (IsDestroyed()) throw ScopeClosed();
  co_await UnlessClosed(RollUp(fader));
  GetNode().SetActive(false);
  co_return canOpen;
}

// Takes the chest by value, because the callbacks refer to it during the whole wait and the copy
// lives as long as the coroutine.
Task<bool> ChestConfirmPopup::AwaitConfirmation(PurchasableChestModel chest) {
  Answer<bool> answer;
  // Declared after the answer and therefore destroyed before it, so no callback is left that
  // refers to an answer that is gone.
  DisposalList listening;
  const auto showStock = [&](const auto&) { ShowStock(chest); };
  // ShowStock has no other caller, so the first drawing also depends on these subscriptions
  // passing on the current value at once.
  _needs->PlayerData.PremiumShopDto().Subscribe(showStock).AddTo(listening);
  _needs->FreeChest.FreeChestCooldown().Subscribe(showStock).AddTo(listening);
  _confirmButton->Clicked.Add([&] { answer.Give(true); }).AddTo(listening);
  for (const Weak<Button>& button : _closeButtons) button->Clicked.Add([&] { answer.Give(false); }).AddTo(listening);
  co_return co_await answer.Wait();
}

void ChestConfirmPopup::ShowStock(const PurchasableChestModel& chest) const {
  const std::int64_t amount = ChestsInStock(_needs->PlayerData, chest.ChestId());
  const bool isFreeChest = chest.ChestId() == _needs->Shop.FreeChestGuid();
  const std::optional<std::int32_t> wait = _needs->FreeChest.FreeChestCooldown().Value();
  // Example: for the free chest with 2 in stock, no longer the first opening and no free advert,
  // the advert area and the adverts' text with 2 are shown, the plain amount is hidden, and the
  // button says that it is free.
  const bool isForAnAdvert = isFreeChest && amount > 0 && !_needs->Shop.IsFirstTimeOpeningRvGift().Value();
  // A free advert keeps the advert area but brings back the plain amount in place of the adverts'
  // text.
  const bool costsAnAdvert = isForAnAdvert && !_needs->Ads.IsFreeAd(AdsManager::RewardedVideoPlacement);
  _amountText->GetNode().SetActive(amount > 0 && !costsAnAdvert);
  _amountText->SetParams(amount);
  _advertsText->GetNode().SetActive(costsAnAdvert);
  _advertsText->SetParams(amount);
  _watchAdArea->SetActive(isForAnAdvert);
  // At zero, the free chest can only be waited for, while another chest can still be bought with
  // gems.
  _confirmButton->SetInteractable(amount > 0 || !isFreeChest);
  _confirmButton->SetRefusing(amount == 0 &&
                              !_needs->PlayerData.CanPay(engine::MetaGameResourceType::HardCurrency, chest.Price));
  // The price appears only for a paid chest that is out of stock, and the time only for the free
  // chest while a cooldown is known. A chest in stock always reads as free, whatever its price.
  if (amount == 0 && !isFreeChest) {
    _onButtonText->SetText(std::to_string(chest.Price) + GetCurrencyIcon(VisualResourceType::HardCurrency));
  } else if (amount == 0 && wait) {
    _onButtonText->SetText(Term{"Chests/Next In"}(TimeParseUtil::GetFormattedString(TimeSpan::FromSeconds(*wait))));
  } else {
    _onButtonText->SetText(ScriptLocalization::Code::Free());
  }
}

}  // namespace client
