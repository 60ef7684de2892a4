/*
 * Runs a purchase confirmation from opening to closing. The popup is filled from its model, then
 * waits for a tap on the confirm button or a close button. A yes goes on to paying with gems if
 * the balance is too low, and then to the relic's purchase if there is one; either step can still
 * turn it into a no. With both answers the popup rolls up and hides its node before the result is
 * returned, so the same instance can be filled again.
 */
#include "client/ui/confirmation/shop_confirm_popup.h"

#include "client/analytics/events/offers_exposure.h"
#include "client/contracts/notices.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/player_data.h"
#include "client/state/store/gem_payment.h"
#include "client/state/store/iap_manager.h"
#include "client/state/tutorial/tutorial_global_events.h"
#include "client/ui/fader/ui_fader.h"
#include "client/ui/information/booster_tile.h"
#include "client/ui/relics/relic_tile.h"
#include "client/ui/text/rarity.h"
#include "client/ui/text/text.h"
#include "client/ui/tiles/entity_tile.h"
#include "client/ui/windows/rolling_popup.h"
#include "client/utils/async/pause.h"
#include "engine/model/enumerations/reward_types.h"
#include "platform/motion/animator.h"
#include "platform/reactive/await.h"
#include "platform/scene/component_type.h"
#include "platform/ui/image.h"
#include "platform/ui/input/button.h"
#include "platform/ui/label.h"
#include "platform/ui/localize.h"

namespace client {

using namespace platform;

void ShopConfirmPopUpController::Describe(Description<ShopConfirmPopUpController>& type) {
  using Self = ShopConfirmPopUpController;
  type.Members<&Self::_titleText, &Self::_image, &Self::_entityTile, &Self::_relicTile, &Self::_purchaseAnimator,
               &Self::_delayBetweenEquipmentFillAndFlyA2B, &Self::_boosterUiController, &Self::_rarityTag,
               &Self::_rarityText, &Self::_infoBoxText, &Self::_originalPriceArea, &Self::_originalPriceText,
               &Self::_confirmButton, &Self::_onButtonText, &Self::_closeButtons>();
}

// The model is taken by value because it must outlive the suspensions: its gem cost and relic
// purchase are read after the player's tap.
Task<bool> ShopConfirmPopUpController::ShowConfirmPopUp(ShopConfirmPopupModel data) {
  UiFader& fader = *GetNode().Get<UiFader>();
  GetNode().SetActive(true);
  fader.DisplayImmediate();
  Fill(data);

  // At first this holds only the player's answer. The steps below run while it is true and may set
  // it to false.
  bool canPay = co_await AwaitConfirmation();
  // The exposure is reported only if the player has to buy gems.
  if (canPay && !_needs->PlayerData.CanPay(engine::MetaGameResourceType::HardCurrency, data.GemCost)) {
    canPay = co_await HandlePayWithGems(_needs->PlayerData, _needs->Store, data.GemCost, _needs->Toasts,
                                        data.AnalyticsOffersExposurePrepare);
  }
  _needs->TutorialEvents.OnTutorialButtonClicked();
  // Comes after the gem step, so that Buy is called only once the cost is covered.
  if (canPay && data.RelicPurchase) canPay = co_await BuyAndFillTheBar(*data.RelicPurchase);
  // The component may have been destroyed during the waits above. Throwing ends the operation
  // without an answer, before the code below uses the node.
  if (IsDestroyed()) throw ScopeClosed();
  co_await UnlessClosed(RollUp(fader));
  GetNode().SetActive(false);
  co_return canPay;
}

// Turns the taps into a single answer: true from the confirm button, false from a close button.
// The handlers refer to the local subject, so the list of subscriptions is declared after it and
// is destroyed first.
Task<bool> ShopConfirmPopUpController::AwaitConfirmation() {
  Subject<bool> answers;
  DisposalList taps;
  _confirmButton->Clicked.Add([&] { answers.OnNext(true); }).AddTo(taps);
  for (const Weak<Button>& button : _closeButtons) button->Clicked.Add([&] { answers.OnNext(false); }).AddTo(taps);
  co_return co_await AwaitFirstValue<bool>(answers);
}

Task<bool> ShopConfirmPopUpController::BuyAndFillTheBar(RelicPurchase purchase) {
  // If the purchase fails, the animation is skipped and the popup closes with false.
  if (!co_await purchase.Buy()) co_return false;
  if (IsDestroyed()) throw ScopeClosed();
  // The button stays disabled while the copies fly and the popup rolls up. Fill enables it again
  // for the next display.
  _confirmButton->SetInteractable(false);
  _purchaseAnimator->SetTrigger("Bought");
  co_await UnlessClosed(_relicTile->PurchaseAnimation(DestroyToken()));
  co_await Pause(_delayBetweenEquipmentFillAndFlyA2B);
  co_return true;
}

// Gives the tile the amounts before and after the purchase, so it must run before Buy. With 3
// copies owned and 5 bought, the tile gets 3 and 8; for a relic not owned yet, 0 and 5.
void ShopConfirmPopUpController::ShowRelic(const RelicPurchase& purchase) const {
  EntityUIOptionModel model{purchase.Relic};
  const Ptr<const EquipmentInstance> owned = RelicOf(model);
  const std::int64_t before = owned ? owned->ReplicasAmount() : 0;
  model.AdditionalParams = {.PreAmount = before, .PostAmount = before + purchase.Copies};
  _relicTile->SetData(model, /*andActivate=*/true).Forget();
}

void ShopConfirmPopUpController::Fill(const ShopConfirmPopupModel& data) const {
  _titleText->SetText(data.Title);
  _infoBoxText->SetText(data.InfoBoxText);
  _confirmButton->SetInteractable(true);
  // Judged once, from the balance at opening. With 80 gems and a cost of 100 the button is
  // refusing; with exactly 100 it isn't.
  _confirmButton->SetRefusing(_needs->PlayerData.HardCurrency().Data().Value() < data.GemCost);
  _onButtonText->SetText(data.TextOnButton);
  _originalPriceArea->SetActive(data.OriginalPrice.has_value());
  _originalPriceText->SetText(data.OriginalPrice.value_or(""));

  _rarityTag->GetNode().SetActive(data.Rarity.has_value());
  if (data.Rarity) {
    _rarityTag->SetPicture("tag." + ColourOf(*data.Rarity));
    _rarityText->SetText("<style=on-" + ColourOf(*data.Rarity) + ">" + EnumLocalization::GetText(*data.Rarity));
  }

  _image->GetNode().SetActive(!data.Entity && !data.RelicPurchase);
  // The tiles may still be active from the last display, so both are put away before one is
  // filled. The entity tile needs the forced variant, because the ordinary Deactivate of a
  // poolable row only logs an error.
  if (_entityTile->IsActive()) _entityTile->ForceDeactivateWithoutPool().Forget();
  _relicTile->DeactivateIfActive().Forget();
  // An entity takes precedence over a relic purchase if the model has both.
  if (data.Entity) {
    _entityTile->SetData({.Entity = data.Entity, .ShowInformationWhenClicked = false}, /*andActivate=*/true).Forget();
  } else if (data.RelicPurchase) {
    ShowRelic(*data.RelicPurchase);
  } else {
    _image->SetPicture(data.Sprite);
  }
  const std::optional<Guid> booster = data.Entity ? data.Entity->BoosterId() : std::nullopt;
  _boosterUiController->Show(booster ? _needs->Resources.GetBooster(*booster) : nullptr);
}

}  // namespace client
