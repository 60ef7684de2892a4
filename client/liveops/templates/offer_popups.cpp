/*
 * Shows the popup of an offer, carries out what its button promises, and returns true if that
 * succeeded. ShowKinoaTemplate waits for its turn and opens the scene. Converse then fills in the
 * widgets and takes the player's choices until an action succeeds or the popup is closed. For each
 * attempt, TryPreformAction first lets Act buy, play the advert, give or open, and only after a
 * success deletes the message and shows the rewards. The popup with texts sets its own labels and
 * leaves the rest to the shared Converse.
 */
#include "client/liveops/templates/offer_popups.h"

#include <fmt/format.h>

#include "client/analytics/events/offers_exposure.h"
#include "client/contracts/screens/live_offer.h"
#include "client/integration/mirrors/player_data.h"
#include "client/integration/mirrors/visual_resource.h"
#include "client/state/liveops/contracts.h"
#include "client/ui/rewards/reward_row.h"
#include "client/ui/rewards/rewards_summary_window.h"
#include "client/ui/scenes/live_ops_templates.h"
#include "client/ui/text/terms/failures.h"
#include "client/ui/text/text.h"
#include "client/utils/async/async_task_utils.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "client/utils/time/time_texts.h"
#include "platform/scene/component_type.h"
#include "platform/services/link_opener.h"
#include "platform/text/localization.h"
#include "platform/ui/image.h"

namespace client {

using platform::Ref;
using platform::Task;
using Click = platform::MessageButton::Click;

namespace {

// Choices are counted from 0, so the main button is 0 and closing is 1.
constexpr std::size_t CloseChoice = 1;
// How long the player waits for the deletion of a message whose action has already succeeded.
constexpr float DeletionPatience = 2;  // seconds

// The text is set even if the label is hidden, so that no earlier text remains in it.
void ShowUnlessEmpty(AlreadyLocalizedVxText& label, const std::string& text) {
  label.GetNode().SetActive(!text.empty());
  label.SetText(text);
}

// Without a product the text is empty, which hides the price. A product must have its metadata, or
// value() throws.
std::string PriceTextOf(const std::optional<platform::StoreProduct>& product) {
  return product ? product->Metadata.value().PriceText : std::string();
}

AnalyticsOffersExposureEvent ExposureOf(const KinoaOfferModel& model) {
  const std::optional<Click> click = model.ButtonClickConfiguration;
  return {AnalyticsOffersExposureSourceType::KinoaPopup, model.StoreProduct ? model.StoreProduct->Id : "",
          model.KinoaMessageWrapper->Message.Name, /*hardCurrencyPrice=*/0, click ? platform::ToString(*click) : ""};
}

template <class TPopup, class TModel>
Task<bool> ShowInTurn(ScenesController& scenes, SceneName scene, TModel model) {
  // The popup is made only when its turn comes. The lambda therefore holds its own reference to
  // the model, while the scenes are captured by reference and must outlive the wait.
  return ShowLiveOpsTemplate(scenes, scene,
                             [&scenes, scene, model] { return ShowChoicePopup<TPopup>(scenes, scene, model); });
}

}  // namespace

Task<bool> ShowKinoaTemplate(ScenesController& scenes, Ref<const CustomOneButtonOneImageTemplateModel> model) {
  return ShowInTurn<KinoaOfferPopup>(scenes, "KinoaCustomOneButtonOneImageTemplate", model);
}

Task<bool> ShowKinoaTemplate(ScenesController& scenes, Ref<const KinoaLocalizationTemplateModel> model) {
  return ShowInTurn<KinoaLocalizationPopup>(scenes, "KinoaLocalizationPopupTemplate", model);
}

Task<bool> ShowOneButtonOneImage(ScenesController& scenes, IAPManager& store, const ShopContext& shop,
                                 IToastProvider& toasts, ILoadingScreen& loadingScreen,
                                 Ref<KinoaMessageWrapper> message) {
  // The reading starts here, and the loading screen covers the rest of it.
  const auto reading =
      CustomOneButtonOneImageTemplateModel::Create(store, shop, message, GetVisibleEndTime(message->Message));
  const auto model = co_await WithLoadingScreen(reading, "OneButtonOneImage", loadingScreen);
  if (model) co_return co_await ShowKinoaTemplate(scenes, model);
  using namespace ScriptLocalization;
  // A message that can't be read also gives false, so the caller can't tell it from a popup that
  // the player closed. The toast tells the player.
  toasts.RequestToShowGeneralError(Code::Currently_Unavailable(), Code::Try_Again_Later());
  co_return false;
}

// ---- The button

void KinoaOfferButton::Describe(platform::Description<KinoaOfferButton>& type) {
  using Self = KinoaOfferButton;
  type.Members<&Self::_picture, &Self::_ownLook, &Self::_ownWord, &Self::_price, &Self::_discount,
               &Self::_previousPrice>();
}

void KinoaOfferButton::Show(const KinoaOfferModel& model) const {
  // Either the message's picture or the button's own look is visible, never both.
  _picture->GetNode().SetActive(static_cast<bool>(model.ButtonImage));
  if (model.ButtonImage) _picture->SetPicture(model.ButtonImage);
  _ownLook->SetActive(!model.ButtonImage);
  // The word stands where there is no price: with a product the price is shown, without one the
  // word.
  _ownWord->SetActive(!model.StoreProduct);
  ShowUnlessEmpty(*_price, PriceTextOf(model.StoreProduct));
  // The previous price needs no hiding of its own when it is empty, because the discount's node is
  // switched off.
  _discount->SetActive(model.DiscountedStoreProduct.has_value());
  _previousPrice->SetText(PriceTextOf(model.DiscountedStoreProduct));
}

// ---- What both popups do

void KinoaOfferPopup::Describe(platform::Description<KinoaOfferPopup>& type) {
  using Self = KinoaOfferPopup;
  type.Base<ChoicePopup>()
      .Members<&Self::_mainImage, &Self::_mainButton, &Self::_timerArea, &Self::_timerText,
               &Self::_rewardsSummaryWindow>();
}

// Taps on the buttons are ignored while an action runs.
Task<bool> KinoaOfferPopup::Converse(Ref<const KinoaOfferModel> model) {
  // Must come first, because the countdown and the actions read the offer from this field.
  _model = model;
  // If the picture is absent, the image keeps what the scene gave it.
  if (model->MainImage) _mainImage->SetPicture(model->MainImage);
  _mainButton->Show(*model);
  const Timer countdown = ShowCountdown();
  const auto exposure = platform::Make<AnalyticsOffersExposurePrepare>(_needs->Analytics, ExposureOf(*model));
  // Closes the exposure on every way out of the conversation, even if an action throws.
  const platform::Hold reporting([exposure] { exposure->Dispose(); });

  // A player who closes the popup of a gift gets the gift, too.
  const bool isGift = model->ButtonClickConfiguration == Click::Close;
  // The choice is awaited before isGift is looked at, so a gift needs a tap, too. With choice 1 a
  // gift still enters the loop, while other offers leave it and return false. An action that
  // fails, such as a cancelled purchase, leads back to the wait, and the player can try again.
  while (co_await NextChoice() != CloseChoice || isGift) {
    if (co_await TryPreformAction(exposure)) co_return true;
  }
  co_return false;
}

Timer KinoaOfferPopup::ShowCountdown() const {
  _timerArea->SetActive(_model->EndTime.has_value());
  if (!_model->EndTime) return {};
  // Negative if the offer has already ended.
  const double left = (*_model->EndTime - platform::Application::Loop().UtcNow()).TotalSeconds();
  // Captures the weak label and not the popup, because a tick may come when the label is gone.
  const auto onTick = [text = _timerText](std::int32_t seconds) {
    if (text) text->SetText(GetTimeSpanString(platform::TimeSpan::FromSeconds(seconds), {.UseLetter = false}));
  };
  // Clamped before the cast, because converting a double outside the range of int32 is undefined.
  // 90.7 seconds become 90, an offer that is over gets 0, and a very distant end gets the largest
  // int32.
  return Timer::StartNewTimer(static_cast<std::int32_t>(std::clamp<double>(left, 0, INT32_MAX)), onTick,
                              /*ignoreTimescale=*/true);
}

Task<bool> KinoaOfferPopup::TryPreformAction(Exposure exposure) {
  // The counters rise only when the rewards have flown to them.
  const platform::Hold counters = HoldShownValues(_needs->PlayerData.SoftCurrency(), _needs->PlayerData.HardCurrency());
  // After a failure the message stays in the inbox, so the offer isn't lost.
  if (!co_await Act(exposure)) co_return false;

  // Deleted only now, because the action has succeeded and must not be offered again. The wait for
  // it is limited to 2 seconds, so that a slow deletion can't keep the player from the rewards.
  const Task<> deletion = _needs->Messages.DeleteInboxMessage(_model->KinoaMessageWrapper);
  co_await WithLoadingScreen(AwaitWithTimeLimit(deletion, DeletionPatience, /*logIfTimeout=*/false), "KinoaOffer",
                             _needs->LoadingScreen);
  // The summary comes after the popup has rolled up. A link has no rewards and so gets no summary.
  co_await RollUp();
  if (const ClientRewards rewards = _model->Rewards(); !rewards.empty())
    co_await _rewardsSummaryWindow->ShowSummary(rewards, /*showInfoOnClick=*/true);
  co_return true;
}

// Returns whether the action counts as done. For a purchase or an advert, the controller decides
// and gets the rewards along with the request.
Task<bool> KinoaOfferPopup::Act(Exposure exposure) {
  const KinoaOfferModel& model = *_model;
  const std::optional<Click> click = model.ButtonClickConfiguration;
  if (click == Click::Billing)
    co_return co_await _needs->Kinoa.TryBuyProduct(model.StoreProduct.value(), model.KinoaRewardsModel, exposure);
  // The button's label is passed as the placement of the advert.
  if (click == Click::ShowAd)
    co_return co_await _needs->Kinoa.TryWatchAdFromKinoa(model.ButtonText, model.KinoaRewardsModel);
  if (click == Click::Close) co_await _needs->Kinoa.GiveRewardsFromKinoa(model.KinoaRewardsModel);
  if (click == Click::WebLink) OpenLink();
  // Gifts and links count as done at once. With another kind of click, or none, nothing happens
  // and the popup stays open.
  co_return click == Click::Close || click == Click::WebLink;
}

void KinoaOfferPopup::OpenLink() const {
  if (!_model->LinkURL.empty()) return _needs->Links.Open(_model->LinkURL);
  // The class of the model tells which of the two popups the report is about.
  const bool isLocalized = platform::Is<KinoaLocalizationTemplateModel>(*_model);
  CrashlyticsBridge::LogException(
      fmt::format(" {}: {} LinkURL is null, but the action is WebLink",
                  isLocalized ? "KinoaLocalizationTemplateController" : "CustomOneButtonOneImageTemplateController",
                  _model->KinoaMessageWrapper->TemplateKey()));
}

// ---- The one with texts

void KinoaLocalizationPopup::Describe(platform::Description<KinoaLocalizationPopup>& type) {
  using Self = KinoaLocalizationPopup;
  type.Base<KinoaOfferPopup>()
      .Members<&Self::_mainTitle, &Self::_speechBubble, &Self::_secondaryText, &Self::_bottomText,
               &Self::_disclaimerText, &Self::_sticker, &Self::_stickerText, &Self::_rewards>();
}

// Nothing here waits, so the labels are filled before the shared part starts, and its task is
// simply passed on.
Task<bool> KinoaLocalizationPopup::Converse(Ref<const KinoaLocalizationTemplateModel> model) {
  _mainTitle->SetText(model->IsInApp() ? platform::TheLocalization().Translate("LiveOps/Special Offer")
                                       : model->MainTitleText);
  // The bubble needs both a text and a template that has room for it. The text is set in any case,
  // because the bubble decides whether it is seen.
  _speechBubble->SetActive(!model->IsInApp() && !model->SecondaryText.empty());
  _secondaryText->SetText(model->SecondaryText);
  ShowUnlessEmpty(*_bottomText, model->BottomText);
  ShowUnlessEmpty(*_disclaimerText, model->DisclaimerText);

  _sticker->GetNode().SetActive(static_cast<bool>(model->StickerSprite));
  if (model->StickerSprite) _sticker->SetPicture(model->StickerSprite);
  _stickerText->SetText(model->StickerText);

  const ClientRewards rewards = model->Rewards();
  // For a link the list is empty, and the whole row is hidden.
  _rewards->GetNode().SetActive(!rewards.empty());
  _rewards->Add(rewards);
  // The base must be named. This Converse hides the one in KinoaOfferPopup, so an unqualified call
  // would call itself without end.
  return KinoaOfferPopup::Converse(model);
}

}  // namespace client
