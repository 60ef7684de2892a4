/*
 * Shows the active banners as sorted rows and leads each tap to its subject. Converse follows the
 * list of ObjectiveCenterContext, so rows come and go while the window is open. A tap runs
 * HandleBannerPressed apart from Converse, and the two meet only in _leaving: LeaveFor gives it,
 * and Converse then ends. Taps that use up a message delete it from the inbox, and the row goes
 * when the context drops the banner. The button at the end of the file shows the unseen amount and
 * opens the window.
 */
#include "client/screens/objectives/objective_center_window.h"

#include "client/analytics/events/offers_exposure.h"
#include "client/contracts/notices.h"
#include "client/contracts/screens/consecutive_login.h"
#include "client/contracts/screens/daily_rewards.h"
#include "client/contracts/screens/live_offer.h"
#include "client/contracts/screens/offers.h"
#include "client/contracts/screens/progress_map.h"
#include "client/contracts/screens/season_pass.h"
#include "client/contracts/screens/shop.h"
#include "client/integration/rewards/held_currencies.h"
#include "client/screens/account/sign_in.h"
#include "client/screens/objectives/objective_center_context.h"
#include "client/screens/quests/quests_popup.h"
#include "client/state/adverts/ads_manager.h"
#include "client/state/liveops/contracts.h"
#include "client/state/liveops/message_wrapper.h"
#include "client/state/liveops/rewards_model.h"
#include "client/state/store/iap_manager.h"
#include "client/ui/rewards/reward_item_display.h"
#include "client/ui/states/optional_picture.h"
#include "client/utils/async/pause.h"
#include "platform/core/log.h"
#include "platform/scene/component_type.h"
#include "platform/ui/label.h"

namespace client {

using namespace platform;

// Meant to be called once for each row. The subscriptions end only when the row is destroyed, so a
// second call would leave those of the first model writing into the same labels.
void ObjectiveBannerView::SetData(Banner model) {
  _model = model;
  const auto both = [](const std::string& amount, const std::string& time) { return std::pair(amount, time); };
  // The amount and the time are followed, while the prize is read once, when the subscription is
  // made. All three are set together, in the order of the template's parameters: amount, time,
  // prize.
  CombineLatest(both, model->AmountText, model->TimerText)
      .Subscribe([this, prize = model->GetRewardTextFromKinoa()](const auto& texts) {
        _bannerText->SetParams(texts.first, texts.second, prize);
      })
      .AddTo(UntilDestroyed());
  _descriptionText->GetNode().SetActive(!model->DescriptionText.empty());
  _descriptionText->SetText(model->DescriptionText);
  // Without a picture in the model, the one of the template stays. The same goes for the sticker's
  // text below.
  if (model->BannerImage) _bannerImage->SetPicture(model->BannerImage);
  ShowPicture(*_stickerImage, model->StickerImage);
  if (!model->StickerText.empty()) _stickerText->SetText(model->StickerText);
  // A banner that isn't verified keeps its row and its place in _rows. Only its node is switched
  // off, so it can return without being sorted again.
  model->IsClientVerified.Subscribe([this](bool isShown) { GetNode().SetActive(isShown); }).AddTo(UntilDestroyed());
}

void ObjectiveBannerView::Describe(Description<ObjectiveBannerView>& type) {
  using Self = ObjectiveBannerView;
  type.Members<&Self::_button, &Self::_bannerText, &Self::_descriptionText, &Self::_bannerImage, &Self::_stickerImage,
               &Self::_stickerText>();
}

// Rows are made for the present banners first and then for each later one. The window stays until
// the player makes a choice, closes it, or taps a banner that calls LeaveFor.
Task<> ObjectiveCenterWindow::Converse() {
  const auto& banners = _needs->Objectives.ActiveBanners();
  banners.ObserveAddIncludeCurrent([this](const auto& added) { GenerateBanner(added.Value); }).AddTo(UntilDestroyed());
  banners.ObserveRemove().Subscribe([this](const auto& gone) { RemoveBanner(gone.Value); }).AddTo(UntilDestroyed());
  return UnlessClosed(WhenAny({NextChoice(), _leaving.Wait()}));
}

// A type without a template is logged and gets no row, which is why RemoveBanner must cope with a
// missing one.
void ObjectiveCenterWindow::GenerateBanner(const Banner& model) {
  const auto* const look = _bannerTemplates.Find(model->ObjectiveType);
  if (!look)
    return Log::Error("Type was not found, that not supposed to happen :(\nInput: " +
                      platform::ToString(model->ObjectiveType));
  ObjectiveBannerView& row = look->Instantiate(*_bannerArea);
  // The model has to be set before the row enters _rows, because sorting and removal read it
  // through GetData.
  row.SetData(model);
  row.Button().Clicked.Add([this, model] { HandleBannerPressed(model).Forget(); }).AddTo(row.UntilDestroyed());

  const auto kindOf = [](const Weak<ObjectiveBannerView>& other) { return other->GetData()->ObjectiveType; };
  // The order is that of the values of ObjectiveBannerType, so renumbering them rearranges the
  // window. upper_bound puts a new row behind those of its own type: with types 1, 2, 2, 5 in
  // place, another 2 goes to index 3, and equal types stay in the order of their arrival.
  _rows.insert(std::ranges::upper_bound(_rows, model->ObjectiveType, {}, kindOf), row);
  // Going upwards from 0 settles each node at its final place, since later moves only concern
  // higher places.
  for (int place = 0; place < std::ssize(_rows); ++place) _rows[place]->GetNode().SetSiblingIndex(place);
  // The window is open, so the new banner is seen at once. AddBanner has just marked the banners
  // as unseen, and this takes it back.
  _needs->Objectives.SetSeenObjectiveCenter();
}

void ObjectiveCenterWindow::RemoveBanner(const Banner& model) {
  // Compares the references, not the contents, so two banners with equal texts are still told
  // apart.
  const auto row = std::ranges::find_if(_rows, [&](const auto& other) { return other->GetData() == model; });
  if (row == _rows.end()) return;
  (*row)->GetNode().Destroy();
  _rows.erase(row);
}

Task<> ObjectiveCenterWindow::HandleBannerPressed(Banner banner) {
  const auto deleteMessage = [&] { _needs->Messages.DeleteInboxMessage(banner->KinoaMessageWrapper).Forget(); };
  using enum ObjectiveBannerType;
  // Cases that call deleteMessage use up the message with the tap. The others leave it in the
  // inbox here, so its banner can be tapped again; WatchAdvert deletes it itself, after the
  // advert.
  switch (banner->ObjectiveType) {
    case Message:
      FlyA2BRewards(banner->KinoaRewardsModel).Forget();
      _needs->Kinoa.GiveRewardsFromKinoa(banner->KinoaRewardsModel).Forget();
      deleteMessage();
      break;
    // There is nothing to open for this type: the tap only dismisses the message.
    case BoostPack:
      deleteMessage();
      break;
    case SeasonPass:
      deleteMessage();
      return LeaveFor(ShowSeasonPass(_needs->Scenes));
    case UpgradePermaItems:
      deleteMessage();
      return LeaveFor(FindTab(_needs->Tabs, NavigationButtonType::Equipment)->Show());
    case Quests:
      deleteMessage();
      return LeaveFor(ShowQuestsWindow(_needs->Scenes));
    case Evolve:
      deleteMessage();
      return LeaveFor(ShowPlayerProgressMap(_needs->Scenes));
    case HourlyGift:
      deleteMessage();
      return LeaveForShop(ShopSectionType::Gems);
    case ClaimableChestsInShop:
      return LeaveForShop(ShopSectionType::Gems);
    case SpecialOffer:
      return LeaveForShop(ShopSectionType::Regular);
    case DailyGift:
      return ShowDailyReward(_needs->Scenes);
    case RewardVideoGift:
      return WatchAdvert(banner);
    case ObjectiveToPopUpOffer:
      return ShowOneButtonOneImage(_needs->Scenes, _needs->Store, _needs->Shop, _needs->Toasts, _needs->LoadingScreen,
                                   banner->KinoaMessageWrapper);
    case RollingOffer:
      return ShowRollingOffer(_needs->Scenes);
    case ProgressionsTemplate:
      return ShowProgression(_needs->Scenes, _needs->Messages, _needs->Shop, _needs->LoadingScreen,
                             banner->KinoaMessageWrapper);
    case RetentionMilestoneReward:
      return ShowRetentionMilestoneReward(_needs->Scenes);
    case ConsecutiveLoginBonus:
      return ShowConsecutiveLoginPopUp(_needs->Scenes);
    case FacebookLogin:
      return _needs->Login.ShowFromMenu(/*fromObjectiveCenter=*/true);
  }
  // Reached by the cases that end in break, which have no screen to wait for.
  return Task<>::CompletedTask();
}

// The screen's task is made by the caller, as an argument, before _leaving is given. So the call
// for the next screen comes before this window is told to end.
Task<> ObjectiveCenterWindow::LeaveFor(Task<> screen) {
  _leaving.Give();
  return screen;
}

Task<> ObjectiveCenterWindow::LeaveForShop(ShopSectionType section) {
  return LeaveFor(
      ShowShopAndCloseNavBarScenes(_needs->Scenes, AnalyticsOffersExposureSourceType::NotificationCenter, section));
}

// If the advert wasn't watched, the message stays, and the player can try again. The window may be
// gone by the time the advert ends; then only the flight is left out, because it needs the
// window's node.
Task<> ObjectiveCenterWindow::WatchAdvert(Banner banner) {
  if (!co_await _needs->Kinoa.TryWatchAdFromKinoa(AdsManager::ObjectiveCenterRewardVideoPlacement,
                                                  banner->KinoaRewardsModel))
    co_return;
  if (!IsDestroyed()) FlyA2BRewards(banner->KinoaRewardsModel).Forget();
  co_await _needs->Messages.DeleteInboxMessage(banner->KinoaMessageWrapper);
}

// The model must be present, as it is read at once. The tiles fly from this window, one for each
// reward.
Task<> ObjectiveCenterWindow::FlyA2BRewards(Ref<const KinoaRewardsModel> model) {
  const ClientRewards rewards = model->GetRewards();
  // Not read again, but needed: it lives until the end of the coroutine, so the hold lasts until
  // all flights have landed.
  const auto counters = HoldCurrencies(rewards, _needs->PlayerData);
  std::vector<Task<>> flights;
  // With the default delay of 0.15 and three rewards, the tiles are created at about 0, 0.15 and
  // 0.3, and the wait for all flights begins at about 0.45. Despite its name, _flyA2BSpeed is a
  // duration: a greater value makes the flight slower.
  for (const ClientRewardData& reward : rewards) {
    flights.push_back(
        _needs->RewardTiles.CreateRewardItem(reward, GetNode())->FlyAndDestroy({.TimeFlying = _flyA2BSpeed}));
    co_await Pause(_delayBetweenSpawningRewards);
  }
  co_await WhenAll(std::move(flights));
}

void ObjectiveCenterWindow::Describe(Description<ObjectiveCenterWindow>& type) {
  using Self = ObjectiveCenterWindow;
  type.Base<ChoicePopup>()
      .Members<&Self::_bannerTemplates, &Self::_bannerArea, &Self::_flyA2BSpeed, &Self::_delayBetweenSpawningRewards>();
}

void ObjectiveCenterButton::Start() {
  ShowCountOf(_needs->Objectives.BannersNotificationsAmount());
  _needs->Objectives.IsFeatureUnlocked()
      .Subscribe([this](bool isUnlocked) { SetState(isUnlocked ? LockedFeature::PlayUnlock : LockedFeature::Locked); })
      .AddTo(UntilDestroyed());
}

Task<> ObjectiveCenterButton::Open() {
  return ShowChoicePopup<ObjectiveCenterWindow>(_needs->Scenes, "ObjectivesCenter");
}

void ObjectiveCenterButton::Describe(Description<ObjectiveCenterButton>& type) { type.Base<FeatureButton>(); }

}  // namespace client
