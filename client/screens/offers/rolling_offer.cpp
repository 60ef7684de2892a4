#include "client/screens/offers/rolling_offer.h"

#include <algorithm>

#include "client/analytics/events/data_movement.h"
#include "client/analytics/events/offers_exposure.h"
#include "client/contracts/screens/offers.h"
#include "client/integration/mirrors/player_data.h"
#include "client/screens/offers/claimed_stages.h"
#include "client/state/liveops/message_helpers.h"
#include "client/state/liveops/message_wrapper.h"
#include "client/state/liveops/rewards_model.h"
#include "client/state/shop/shop_context.h"
#include "client/state/store/order_book.h"
#include "client/ui/rewards/rewards_summary_window.h"
#include "client/ui/scenes/live_ops_templates.h"
#include "client/ui/states/optional_picture.h"
#include "client/ui/text/terms/failures.h"
#include "client/ui/text/terms/words.h"
#include "client/ui/text/text.h"
#include "client/utils/async/pause.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "client/utils/time/time_texts.h"
#include "platform/reactive/await.h"
#include "platform/scene/component_type.h"
#include "platform/ui/input/button.h"
#include "platform/ui/label.h"

namespace client {

using namespace platform;
using RollingWindow = RollingOfferWindowController;
using Click = MessageButton::Click;

namespace {

Voucher VoucherForStep(const KinoaMessageWrapper& chain, std::int32_t index) {
  return {Voucher::Kind::RollingOfferStep, chain.Uuid() + "/" + std::to_string(index)};
}

// Also counts offers whose pictures couldn't be loaded, and which are therefore not shown now.
std::int32_t CountOffers(const KinoaMessageWrapper& chain) {
  const auto& all = KinoaExternalConst::RollingOfferItemKeys;
  const auto end = std::ranges::find_if_not(all, [&](const KinoaExternalConst::RollingOfferItemKey& offer) {
    return chain.Images().Contains(offer.Image) && chain.Message.Data.value().Buttons.Contains(offer.Button);
  });
  return static_cast<std::int32_t>(end - std::begin(all));
}

// Passes over messages without a single offer.
Ref<KinoaMessageWrapper> FindChain(const IKinoaMessagesController& messages) {
  const auto chains = messages.GetKinoaMessages(KinoaExternalConst::RollingOfferKey);
  const auto found = std::ranges::find_if(chains, [](const auto& chain) { return CountOffers(*chain) > 0; });
  return found == chains.end() ? nullptr : *found;
}

// Reads the offers up to the first one without a picture or a button.
Task<std::vector<RollingOfferItemModel>> ReadRollingOffers(Ref<KinoaMessageWrapper> wrapper, const ShopContext& shop,
                                                           IAPManager& store) {
  co_await wrapper->LoadMissingImages();
  const LiveOpsMessage& message = wrapper->Message;
  std::vector<RollingOfferItemModel> offers;
  for (const auto& keys : KinoaExternalConst::RollingOfferItemKeys) {
    const Ref<const Picture> image = wrapper->ImageOrNone(keys.Image);
    const MessageButton* const button = message.Data.value().Buttons.Find(keys.Button);
    if (!image || !button) break;
    const ButtonProducts products = co_await GetStoreProductIfApplicable(store, *button);
    const auto index = static_cast<std::int32_t>(offers.size());
    const auto rewards = KinoaRewardsModel::Create(
        shop.ShopOrderedPurchasableChestModels(),
        {AnalyticPlayerDataMovementSourceType::KinoaRollingOffer, message, index}, button->Resources);
    rewards->Voucher = VoucherForStep(*wrapper, index);
    offers.push_back({image, button->OnClick, rewards, products.Product});
  }
  if (offers.empty()) CrashlyticsBridge::Log("Rolling offer models count is 0");
  co_return offers;
}

// Keeps the shown value. When the hold ends, the counter shows the true one.
Hold FreezeCounter(VisualResource<std::int64_t>& currency) {
  DisposalList thaw;
  thaw.Add(Hold([&currency] { currency.SyncVisualToData(); }));
  thaw.Add(currency.BlockVisualUpdate().Acquire());
  return std::move(thaw).AsSubscription();
}

}  // namespace

Task<> ShowRollingOffer(ScenesController& scenes) {
  static constexpr SceneName Scene = "RollingOffer";
  return ShowLiveOpsTemplate(scenes, Scene, [&scenes] { return ShowChoicePopup<RollingWindow>(scenes, Scene); });
}

Task<Ref<IImmediateNotification>> RollingOfferPopupSource::CreateNotification(Ref<KinoaMessageWrapper> message) {
  if (CountOffers(*message) == 0) co_return nullptr;
  co_return Make<KinoaOfferClientNotification>(&ShowRollingOffer);
}

// ---- An offer

bool RollingOfferItemModel::IsUnavailable() const {
  return ClickConfig == Click::Billing && !(StoreProduct && StoreProduct->Metadata);
}

std::string RollingOfferItemModel::Price() const {
  if (IsUnavailable()) return ScriptLocalization::Code::Currently_Unavailable();
  return ClickConfig == Click::Billing ? StoreProduct->Metadata->PriceText : ScriptLocalization::Code::Free();
}

void RollingOfferItemView::SetData(const RollingOfferItemModel& model) {
  _isUnavailable = model.IsUnavailable();
  _backgroundImage->SetPicture(model.DealBackgroundImage);
  _buttonText->SetText(model.Price());
  _advertIcon->SetActive(model.ClickConfig == Click::ShowAd);
  for (const auto& tile :
       _needs->RewardTiles.CreateRewardItems(model.Rewards->GetRewards(), *_rewardsHolder, {}, false))
    tile->LetterSmallForVellum();
}

void RollingOfferItemView::SetState(OfferStateType state) const {
  _animatorState->SetState(state);
  _claimButton->SetInteractable(state == OfferStateType::Unlocked && !_isUnavailable);
}

void RollingOfferItemView::Describe(Description<RollingOfferItemView>& type) {
  using Self = RollingOfferItemView;
  type.Members<&Self::_claimButton, &Self::_backgroundImage, &Self::_buttonText, &Self::_advertIcon,
               &Self::_rewardsHolder, &Self::_animatorState>();
}

// ---- The chain

Task<bool> RollingWindow::Converse() {
  _message = FindChain(_needs->Messages);
  if (!_message) co_return false;
  BeginChainUnlessKnown();
  // If an offer was taken after the window had closed, its rewards have been given, but the next offer hasn't been
  // unlocked yet.
  UnlockNextIfTaken(_offerIndexPlayerPref.Value());
  MeetOtherDevices();
  SyncWindowView();
  _exposure = Make<AnalyticsOffersExposurePrepare>(
      _needs->Analytics, AnalyticsOffersExposureEvent(AnalyticsOffersExposureSourceType::RollingOffer,
                                                      _message->Message.MessageId, _message->Message.Name));
  const Task<> offers = CreateOffers();
  offers.Forget();

  const auto isOurs = [uuid = _message->Uuid()](const auto& removed) { return removed.Key == uuid; };
  co_await UnlessClosed(
      WhenAny({NextChoice(), AwaitFirstValue(_needs->Messages.InboxMessages().ObserveRemove().Where(isOurs))}));
  co_await _taking.End();
  _exposure->Dispose();
  const bool isListed = offers.IsCompleted() && !offers.IsFaulted();
  const bool isFinished = isListed && _offerIndexPlayerPref.Value() >= std::ssize(_rollingOfferItems);
  if (isFinished) _needs->Messages.DeleteInboxMessage(_message).Forget();
  co_return isFinished;
}

void RollingWindow::BeginChainUnlessKnown() {
  const std::string known = _lastKnownOfferGuidPlayerPref.Value();
  if (known == _message->Uuid()) return;
  if (const auto* const previous = _needs->Messages.InboxMessages().Find(known))
    _needs->Messages.DeleteInboxMessage(*previous).Forget();
  _lastKnownOfferGuidPlayerPref.Set(_message->Uuid());
  _offerIndexPlayerPref.Set(0);
}

void RollingWindow::SyncWindowView() {
  using namespace KinoaExternalConst;
  if (const auto picture = _message->ImageOrNone(RollingOffer_BackgroundImageKey))
    _backgroundImage->SetPicture(picture);
  if (const auto picture = _message->ImageOrNone(RollingOffer_ScreenTitleImageKey)) _offerImage->SetPicture(picture);
  _message->ActiveTimer()
      .Subscribe([this](std::optional<TimeSpan> left) {
        _timerText->SetParams(TimeParseUtil::GetFormattedString(left.value_or(TimeSpan())));
      })
      .AddTo(UntilDestroyed());
}

Task<> RollingWindow::CreateOffers() {
  _offers = co_await ReadRollingOffers(_message, _needs->Shop, _needs->Store);
  if (IsDestroyed()) co_return;
  if (SkipServedOffers()) MeetOtherDevices();
  for (std::int32_t index = 0; index < std::ssize(_offers); ++index) {
    RollingOfferItemView& item = _item.Instantiate(*_itemsArea);
    item.SetData(_offers[index]);
    const auto take = [this, index, offer = _offers[index]] {
      if (!_taking.IsCompleted()) return;
      _taking = OnOfferClicked(index, offer);
      _taking.Forget();
    };
    item.ClaimButton().Clicked.Add(take).AddTo(UntilDestroyed());
    _rollingOfferItems.push_back(item);
  }
  SyncStates();
}

void RollingWindow::SyncStates() {
  using enum OfferStateType;
  const std::int32_t next = _offerIndexPlayerPref.Value();
  for (std::int32_t index = 0; index < std::ssize(_rollingOfferItems); ++index)
    _rollingOfferItems[index]->SetState(index < next ? Claimed : index == next ? Unlocked : Locked);
  // Marks the message as used, so that it doesn't come back when all offers have been taken.
  if (next >= CountOffers(*_message)) _needs->Orders.MarkServed(UseOf(_message->Message));
}

Task<> RollingWindow::OnOfferClicked(std::int32_t index, RollingOfferItemModel offer) {
  const Hold coins = FreezeCounter(_needs->PlayerData.SoftCurrency());
  const Hold gems = FreezeCounter(_needs->PlayerData.HardCurrency());
  if (!co_await Take(offer)) co_return;
  UnlockNextIfTaken(index);
  SkipServedOffers();
  MeetOtherDevices();
  if (IsDestroyed()) co_return;
  SyncStates();
  co_await _rewardsSummaryWindow->ShowSummary(offer.Rewards->GetRewards());
}

void RollingWindow::UnlockNextIfTaken(std::int32_t index) {
  const std::optional<Voucher> step = _needs->Orders.Find(VoucherForStep(*_message, index));
  if (!step) return;
  _needs->Orders.StrikeOut({step->Name});
  _offerIndexPlayerPref.Set(index + 1);  // this saves both
}

bool RollingWindow::SkipServedOffers() {
  const std::int32_t present = _offerIndexPlayerPref.Value();
  std::int32_t next = present;
  while (next < std::ssize(_offers) && _needs->Orders.IsServed(_offers[next].Rewards->Source.Grant)) ++next;
  if (next != present) _offerIndexPlayerPref.Set(next);
  return next != present;
}

// If the service can't be reached now, it gets the progress when the window opens again.
void RollingWindow::MeetOtherDevices() {
  const std::int32_t here = _offerIndexPlayerPref.Value();
  const std::int32_t anywhere = GetNextUnclaimedStageIndex(_message->Message);
  if (here < anywhere) _offerIndexPlayerPref.Set(anywhere);
  if (here > anywhere) TellOfClaimedStages(_needs->LiveOps, _needs->Messages, _message, here).Forget();
}

Task<bool> RollingWindow::Take(RollingOfferItemModel offer) {
  if (offer.ClickConfig == Click::Billing)
    co_return co_await _needs->Kinoa.TryBuyProduct(offer.StoreProduct.value(), offer.Rewards, _exposure);
  if (offer.ClickConfig == Click::ShowAd) co_return co_await _needs->Kinoa.TryWatchAdFromKinoa("", offer.Rewards);
  if (offer.ClickConfig == Click::CollectResource) co_return co_await _needs->Kinoa.GiveRewardsFromKinoa(offer.Rewards);
  CrashlyticsBridge::LogException("Rolling offer click action not supported: " +
                                  (offer.ClickConfig ? std::to_string(static_cast<int>(*offer.ClickConfig)) : ""));
  co_return false;
}

void RollingWindow::Describe(Description<RollingWindow>& type) {
  using Self = RollingWindow;
  type.Base<ChoicePopup>()
      .Members<&Self::_item, &Self::_itemsArea, &Self::_backgroundImage, &Self::_offerImage, &Self::_timerText,
               &Self::_rewardsSummaryWindow>();
}

// ---- The shop's tile

void ShopRollingOfferController::Awake() {
  _needs->Messages.InboxMessages().ObserveAnyChange().Subscribe([this] { TryShow(); }).AddTo(UntilDestroyed());
  TryShow();
}

void ShopRollingOfferController::TryShow() const {
  const Ref<KinoaMessageWrapper> message = FindChain(_needs->Messages);
  GetNode().SetActive(static_cast<bool>(message));
  if (!message) return;
  ShowPicture(*_tileImage, message->ImageOrNone(KinoaExternalConst::RollingOffer_Shop_BackgroundImageKey));
  ShowPicture(*_buttonImage, message->ImageOrNone(KinoaExternalConst::RollingOffer_Shop_ButtonImageKey));
}

void ShopRollingOfferController::GoToRollingOfferScene() { ShowRollingOffer(_needs->Scenes).Forget(); }

void ShopRollingOfferController::Describe(Description<ShopRollingOfferController>& type) {
  using Self = ShopRollingOfferController;
  type.Members<&Self::_tileImage, &Self::_buttonImage>().Tagged(Operation::Of<&Self::GoToRollingOfferScene>());
}

}  // namespace client
