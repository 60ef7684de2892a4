/*
 * Presents a special offer in the lobby, in a popup and in the shop, and runs its purchase. The
 * floating item follows the current offer and opens the popup, which waits for a choice until the
 * time runs out. The shop tile picks a message from the inbox, builds a model from it
 * asynchronously and sells it by the path that fits its origin. Inbox changes and purchases meet
 * in _isBusy and _message, which decide whether a change is acted on.
 */
#include "client/screens/offers/special_offer.h"

#include "client/infra/time/client_time_provider.h"
#include "client/screens/offers/special_offer_data.h"
#include "client/state/liveops/contracts.h"
#include "client/state/liveops/message_helpers.h"
#include "client/state/liveops/message_wrapper.h"
#include "client/state/liveops/rewards_model.h"
#include "client/state/store/iap_manager.h"
#include "client/ui/rewards/rewards_summary_window.h"
#include "client/ui/states/optional_picture.h"
#include "client/utils/async/pause.h"
#include "platform/reactive/await.h"
#include "platform/scene/component_type.h"
#include "platform/ui/image.h"
#include "platform/ui/input/button.h"
#include "platform/ui/label.h"

namespace client {

using namespace platform;

// The end of the time is checked only between purchases, so a running one is never cut off. After
// a failed purchase the loop offers another choice if time is left, otherwise the popup ends.
Task<> SpecialOfferPopupController::Converse(SpecialOfferViewModel model) {
  const TimeSpan timeLeft = model.TimeLeft.Value().value_or(TimeSpan());
  // Stores the end as now plus the countdown, so with 90 seconds left at 12:00:00 it saves
  // 12:01:30. An absent countdown counts as zero.
  SpecialOfferCoordinatorHandler::SaveSeenSpecialOfferPopup(_needs->Clock.GetCurrentUtcDateTime() + timeLeft,
                                                            _needs->Clock);
  _offer->SetData(model);
  const Task<> timeIsUp = AwaitFirstValue(model.TimeLeft.Where([](std::optional<TimeSpan> left) { return !left; }));
  while (!timeIsUp.IsCompleted()) {
    const Task<std::size_t> choice = NextChoice();
    if (co_await WhenAny({timeIsUp, choice}) == 0 || co_await choice == Close) co_return;
    if (!co_await _needs->Store.Purchase(model.RegularPriceProduct.Id)) continue;
    // The popup may have been destroyed while the store was busy, and its window must not be used
    // then.
    if (!IsDestroyed()) co_await _rewardsSummaryWindow->ShowSummary(model.Rewards);
    co_return;
  }
}

void SpecialOfferPopupController::Describe(Description<SpecialOfferPopupController>& type) {
  using Self = SpecialOfferPopupController;
  type.Base<ChoicePopup>().Members<&Self::_offer, &Self::_rewardsSummaryWindow>();
}

void SpecialOfferLobbyFloatingItem::Awake() {
  _needs->SpecialOffer.CurrentSpecialOffer().Subscribe([this] { OnSpecialOfferChange(); }).AddTo(UntilDestroyed());
}

// The subscription lasts until destruction, so a node hidden here can be shown again by a later
// offer. The old countdown is disposed before the early return, otherwise it would go on for an
// offer that is gone.
void SpecialOfferLobbyFloatingItem::OnSpecialOfferChange() {
  const auto model = _needs->Models.Create(SpecialOfferViewModel::Placement::LobbyFloatingItem,
                                           /*logErrorIfNoSpecialOfferFromEngine=*/false);
  GetNode().SetActive(model.has_value());
  _timerDisposable.Dispose();
  if (!model) return;
  ShowPicture(*_image, model->Image);
  _ribbonContainer->SetActive(!model->SaleValue.empty());
  _ribbonText->SetText(model->SaleValue);
  _timerDisposable = ShowTimeLeftOn(*_timeLeftText, *model);
}

// Builds a fresh model for the popup. A missing offer is logged here, unlike in
// OnSpecialOfferChange, where it is a normal state.
void SpecialOfferLobbyFloatingItem::OnClickedButton() {
  const auto model =
      _needs->Models.Create(SpecialOfferViewModel::Placement::Popup, /*logErrorIfNoSpecialOfferFromEngine=*/true);
  if (model) ShowChoicePopup<SpecialOfferPopupController>(_needs->Scenes, "SpecialOfferPopup", *model).Forget();
}

void SpecialOfferLobbyFloatingItem::Describe(Description<SpecialOfferLobbyFloatingItem>& type) {
  using Self = SpecialOfferLobbyFloatingItem;
  type.Members<&Self::_timeLeftText, &Self::_image, &Self::_ribbonContainer, &Self::_ribbonText>().Tagged(
      Operation::Of<&Self::OnClickedButton>());
}

void SpecialOfferShopController::Start() {
  _offer->PurchaseButton().Clicked.Add([this] { OnPurchaseClicked().Forget(); }).AddTo(UntilDestroyed());
  _needs->Messages.InboxMessages()
      .ObserveAnyChange()
      .Subscribe([this] { OnSpecialOfferChange().Forget(); })
      .AddTo(UntilDestroyed());
  // Handles the messages that are in the inbox already, without waiting for a change.
  OnSpecialOfferChange().Forget();
}

// Messages under the localization key win over those under the other key. Returns null if there
// are none left that could be read.
auto SpecialOfferShopController::FindMessage() const -> Message {
  using namespace KinoaExternalConst;
  for (const char* const key : {LocalizationSpecialOfferKey, KinoaSpecialOfferKey}) {
    for (const Message& message : _needs->Messages.GetKinoaMessages(key)) {
      if (std::ranges::count(_faultyMessages, message) == 0) return message;
    }
  }
  return nullptr;
}

Task<> SpecialOfferShopController::OnSpecialOfferChange() {
  const Message message = FindMessage();
  // Changes during a purchase are dropped here and caught up by OnPurchaseClicked. If there was no
  // message before and there is none now, this returns before Hide, so an offer passed to SetData
  // from outside stays visible.
  if (_isBusy || message == _message) co_return;
  _message = message;
  Hide();
  if (!message) co_return;

  const auto model = co_await _needs->Models.Create(message);
  // The inbox may have changed during the wait. If message A was being read and B has replaced it,
  // the call for A stops here and leaves the tile to the call for B.
  if (IsDestroyed() || message != _message) co_return;
  if (model) co_return SetData(*model);
  // Remembers the unreadable message, so that FindMessage passes over it and the next call tries
  // another one. Each round excludes one more message, so the recursion ends with a readable one
  // or with null.
  _faultyMessages.push_back(message);
  co_await OnSpecialOfferChange();
}

void SpecialOfferShopController::SetData(const SpecialOfferViewModel& model) {
  using enum AnalyticsOffersExposureSourceType;
  _model = model;
  const std::string& storeId = model.RegularPriceProduct.Id;
  Show(model.IsKinoaOffer()
           ? AnalyticsOffersExposureEvent(ShopSpecialOfferFromKinoa, storeId, model.KinoaMessageWrapper->Message.Name)
           : AnalyticsOffersExposureEvent(ShopSpecialOffer, storeId));
  _offer->SetData(model);
}

Task<> SpecialOfferShopController::OnPurchaseClicked() {
  // A second click during a purchase ends here. The model must have been set before, because
  // value() throws on an empty optional.
  if (std::exchange(_isBusy, true)) co_return;
  const Task<> purchase = Purchase(_model.value());
  // Waits for the end first and takes the outcome only in the last line, so that _isBusy is
  // cleared before an error can leave this method.
  co_await purchase.End();
  _isBusy = false;
  // Handles changes of the inbox that have happened during the purchase.
  if (!IsDestroyed()) OnSpecialOfferChange().Forget();
  co_await purchase;
}

// Takes the model by value, so a later SetData can't change what is being bought or which rewards
// are shown.
Task<> SpecialOfferShopController::Purchase(SpecialOfferViewModel model) {
  const Task<bool> isBought =
      model.IsKinoaOffer() ? TryPurchaseKinoaOffer(model) : TryPurchaseRegularOffer(model.RegularPriceProduct.Id);
  if (!co_await isBought) co_return;
  if (_rewardsSummaryWindow) co_await _rewardsSummaryWindow->ShowSummary(model.Rewards);
  Purchased.Invoke();
}

Task<bool> SpecialOfferShopController::TryPurchaseRegularOffer(std::string storeId) {
  co_return (co_await _needs->Store.Purchase(std::move(storeId), Exposure())).has_value();
}

// The deletion isn't awaited, so the summary doesn't wait for it. An inbox change that arrives
// while _isBusy is set doesn't hide the tile before the purchase has ended.
Task<bool> SpecialOfferShopController::TryPurchaseKinoaOffer(SpecialOfferViewModel model) {
  if (!co_await _needs->Kinoa.TryBuyProduct(model.RegularPriceProduct, model.KinoaRewardsModel, Exposure()))
    co_return false;
  // Deleted before the summary is shown, so that the offer isn't sold again if the game is closed meanwhile.
  _needs->Messages.DeleteInboxMessage(model.KinoaMessageWrapper).Forget();
  co_return true;
}

void SpecialOfferShopController::Describe(Description<SpecialOfferShopController>& type) {
  using Self = SpecialOfferShopController;
  type.Base<OfferTile>().Members<&Self::_offer, &Self::_rewardsSummaryWindow>();
}

}  // namespace client
