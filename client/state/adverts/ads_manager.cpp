/*
 * Shows adverts for named placements and tells the caller whether the reward is earned. The
 * service's notifications keep a table of ready placements up to date and end the show in
 * progress. ShowAd stores that show in _currentAd and waits; EndPendingShow completes it, whether
 * the service, the cancel guard, an exception or a newer show ends it. Placements that the player
 * has paid to free of adverts complete at once. If a video is rewarded while nobody waits, a
 * voucher goes into the order book, and a later request redeems it.
 */
#include "client/state/adverts/ads_manager.h"

#include <fmt/format.h>

#include "client/analytics/analytics_handlers.h"
#include "client/analytics/events/offers.h"
#include "client/contracts/interstitial_ads.h"
#include "client/contracts/notices.h"
#include "client/contracts/service_settings.h"
#include "client/state/adverts/cancel_guard.h"
#include "client/state/store/order_book.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "platform/core/log.h"
#include "platform/core/per_application.h"
#include "platform/device/application_events.h"
#include "platform/device/preferences.h"
#include "platform/sound/audio_source.h"
#include "platform/text/localization.h"

namespace client {

using platform::AdError;
using platform::AdType;
using platform::Log;
using platform::Task;
using platform::TheLocalization;

namespace {

// The placements with a row in _placementsReadyState. TryShowAd and ObserveReady look up that
// table, so their placements must be listed here. ShowDynamicRewardedVideoAd and ShowAdForReward
// do without it and also take other ids.
constexpr const char* Placements[] = {AdsManager::DefaultInterstitial,
                                      AdsManager::RewardedVideoPlacement,
                                      AdsManager::LastChanceSpinPlacement,
                                      AdsManager::OutOfEnergyPlacement,
                                      AdsManager::PickerRerollPlacement,
                                      AdsManager::RemoveSymbolPlacement,
                                      AdsManager::RefreshPremaItems,
                                      AdsManager::ExtraPickerAdPlacement,
                                      AdsManager::MidRunShopGetMRSTPlacement,
                                      AdsManager::ObjectiveCenterRewardVideoPlacement,
                                      AdsManager::PickerSymbolBoost,
                                      AdsManager::PickerSymbolUpgrade,
                                      AdsManager::LevelUpRewardsMultiplayer,
                                      AdsManager::WorldClearRewardsMultiplayer,
                                      AdsManager::RelicPickerRerollPlacement,
                                      AdsManager::FreeGemRvPlacement,
                                      AdsManager::QuestionMarkClaimAllPlacement,
                                      AdsManager::QuestionMarkDoublePlacement,
                                      AdsManager::QuestStreakSave};

// Settings for the services: the game isn't directed at children, and adverts must be suitable for teenagers.
constexpr std::pair<const char*, const char*> AudienceMetaData[] = {
    {"AdMob_TFCD", "false"},
    {"AdMob_TFUA", "false"},
    {"AdMob_MaxContentRating", "MAX_AD_CONTENT_RATING_T"},
    {"Meta_Mixed_Audience", "false"}};

// One id is an interstitial. Any other counts as a rewarded video, even one that isn't in
// Placements.
AdType KindOf(std::string_view placementId) {
  return placementId == AdsManager::DefaultInterstitial ? AdType::Interstitial : AdType::RewardedVideo;
}

// Takes the event's name for both types and picks the fitting one. Unknown details become question
// marks: a click without unit and network is logged as "onAdClickedEvent ? of ?".
void LogAdvert(AdType type, std::string_view ofVideo, std::string_view ofInterstitial, const AdImpression& details) {
  Log::Info(fmt::format("{} {} of {}", type == AdType::RewardedVideo ? ofVideo : ofInterstitial,
                        details.AdUnit.value_or("?"), details.Network.value_or("?")));
}

// Made from the placement alone, so the voucher kept after an advert matches the one that a later
// request for the same placement tries to redeem.
Voucher WatchedAdvert(const std::string& placementId) { return {Voucher::Kind::WatchedAdvert, placementId}; }

}  // namespace

AdsManager::AdsManager() {
  // Creates all rows at once, as not ready. They keep that value until the first sync.
  for (const char* const placement : Placements) _placementsReadyState.Add(placement, false);
}

// Needed before the first advert that isn't free, because ShowAd activates the guard without
// asking whether there is one.
void AdsManager::SetCancelGuard(AdsCancelClickGuard& guard) { _adsCancelClickGuard = guard; }

void AdsManager::Start() {
  _hasStarted.Set(true);
  // Added before Initialize is called below, so that a completion reported at once isn't missed.
  _needs->Service.InitializationCompleted.Add([this] { OnInitializationCompleted(); }).AddTo(_subscriptions);
  platform::TheApplicationEvents()
      .PauseChanged
      .Add([this](bool isPaused) {
        _needs->Service.OnApplicationPause(isPaused);
        // Adverts may have become ready, or run out, while the game was in the background.
        if (!isPaused) SyncRewardedVideoPlacementStates();
      })
      .AddTo(_subscriptions);
  _needs->Service.TrackNetworkState(true);
  // Set before Initialize, so that the settings already apply to the first request for an advert.
  for (const auto& [key, value] : AudienceMetaData) _needs->Service.SetMetaData(key, value);
  _needs->Service.Initialize(_needs->Settings.AdsGameId);
  // A purchase changes the answer of IsFreeAd, so each of the three flags brings the table up to
  // date.
  for (const auto& isBought :
       {_needs->Interstitials.RemoveBothPurchased(), _needs->Interstitials.RemoveInterstitialWasPurchased(),
        _needs->Interstitials.RemoveAdsWasPurchased()}) {
    isBought.Subscribe([this](bool) { SyncRewardedVideoPlacementStates(); }).AddTo(_subscriptions);
  }
}

void AdsManager::Dispose() {
  AdShown.RemoveAll();
  _subscriptions.Dispose();
  _notifications.Dispose();
}

void AdsManager::OnInitializationCompleted() {
  // If the service reports its initialisation again, the earlier handlers must go first. Otherwise
  // one watched advert would be handled, and counted in the analytics, twice.
  _notifications.DisposeItemsAndClear();
  _notifications.Add(_needs->Service.BecameReady.Add([this](AdType) { SyncRewardedVideoPlacementStates(); }));
  _notifications.Add(_needs->Service.Succeeded.Add(std::bind_front(&AdsManager::OnShowCompleted, this)));
  _notifications.Add(_needs->Service.ShowFailed.Add(std::bind_front(&AdsManager::OnShowFailed, this)));
  _notifications.Add(_needs->Service.InterstitialLoadFailed.Add(
      [](const AdError& error) { Log::Warning(fmt::format("{} ({})", error.Description, error.Code)); }));
  _notifications.Add(_needs->Service.Opened.Add([](AdType type, const AdImpression& details) {
    LogAdvert(type, "RewardedVideoOnAdOpenedEvent", "onAdOpenedEvent", details);
  }));
  _notifications.Add(_needs->Service.Clicked.Add([](AdType type, const AdImpression& details) {
    LogAdvert(type, "onAdClickedEvent", "onAdClickedEvent", details);
  }));
  _notifications.Add(_needs->Service.Closed.Add([this](AdType type, const AdImpression& details) {
    LogAdvert(type, "RewardedVideoOnAdClosedEvent", "InterstitialOnClosedEvent", details);
    // Interstitials are requested explicitly, here for the next one and below for the first. This
    // class makes no such request for rewarded videos.
    if (type == AdType::Interstitial) _needs->Service.LoadInterstitial();
  }));
  // Comes after the handlers are added, so that a failure to load is logged.
  _needs->Service.LoadInterstitial();
}

platform::Observable<bool> AdsManager::ObserveReady(const std::string& placementId) const {
  // The stream carries the key, not the value, so the state is looked up when the change arrives.
  return _placementsReadyState.ObserveAnyChangeToKey(placementId).Select([this](const std::string& placement) {
    return _placementsReadyState.At(placement);
  });
}

// Free means that the reward is given without an advert. With only RemoveAdsWasPurchased set, the
// rewarded placements are free and DefaultInterstitial isn't; with only
// RemoveInterstitialWasPurchased it's the other way round.
bool AdsManager::IsFreeAd(const std::string& placementId) const {
  const IInterstitialAdsContext& bought = _needs->Interstitials;
  if (bought.RemoveBothPurchased().Value()) return true;
  return KindOf(placementId) == AdType::Interstitial ? bought.RemoveInterstitialWasPurchased().Value()
                                                     : bought.RemoveAdsWasPurchased().Value();
}

void AdsManager::SyncRewardedVideoPlacementStates() {
  const bool isVideoReady = _needs->Service.IsReady(AdType::RewardedVideo);
  const bool isInterstitialReady = _needs->Service.IsReady(AdType::Interstitial);
  for (const char* const placement : Placements) {
    const AdType kind = KindOf(placement);
    const bool isReady = kind == AdType::Interstitial ? isInterstitialReady : isVideoReady;
    // A free placement is ready even if no advert is loaded. Any other needs a loaded advert of
    // its type and must not have reached its cap: a loaded video doesn't help a capped placement.
    _placementsReadyState.Set(placement,
                              IsFreeAd(placement) || (isReady && !_needs->Service.IsPlacementCapped(kind, placement)));
  }
}

void AdsManager::LoadInterstitialAgain() {
  platform::RunGuarded([this] { _needs->Service.LoadInterstitial(); });
}

Task<bool> AdsManager::TryShowAd(std::string placementId) {
  // A voucher goes first: a reward still owed for this placement is given without a new advert,
  // even if none is available now.
  if (_needs->Orders.Redeem(WatchedAdvert(placementId))) co_return true;
  if (!IsFreeAd(placementId) && !_placementsReadyState.At(placementId)) {
    ShowNoAdToast();
    CrashlyticsBridge::LogException("Tried to show ad when placement is not available: " + placementId);
    _needs->Analytics.OnAdNotReady(placementId);
    co_return false;
  }
  co_return (co_await ShowAd(placementId)).Result == AdShowResult::Completed;
}

// Asks the service directly instead of the table, and for a rewarded video whatever the id. So it
// also works for placements that aren't listed in Placements.
bool AdsManager::CanShowDynamicAd(const std::string& placementId) const {
  return IsFreeAd(placementId) || (_needs->Service.IsReady(AdType::RewardedVideo) &&
                                   !_needs->Service.IsPlacementCapped(AdType::RewardedVideo, placementId));
}

Task<bool> AdsManager::ShowDynamicRewardedVideoAd(std::string placementId) {
  if (_needs->Orders.Redeem(WatchedAdvert(placementId))) co_return true;
  if (!CanShowDynamicAd(placementId)) {
    Log::Error("Ads was not available to be seen from dynamic ad placement: " + placementId);
    ShowNoAdToast();
    co_return false;
  }
  co_return (co_await ShowAd(placementId, AdType::RewardedVideo)).Result == AdShowResult::Completed;
}

Task<AdOutcome> AdsManager::ShowAd(std::string placementId, std::optional<AdType> adType) {
  // Returns before any state is touched: an earlier show goes on waiting, the sound isn't paused,
  // and AdShown isn't raised.
  if (IsFreeAd(placementId)) {
    SendFreeAdAnalyticEvent(placementId);
    co_return AdOutcome{AdShowResult::Completed, "Free ad"};
  }

  // Ends an earlier show first. Its caller continues inside this call, removes its own guard and sound, and may even
  // start another show.
  while (_currentAd) EndPendingShow({AdShowResult::Unknown, "New ad started"});
  // Open-ended, because closing the game during an advert doesn't mean that the player gives up the reward.
  const Task<AdOutcome> pending = _currentAd.emplace(platform::TaskSource<AdOutcome>::OpenEnded()).Task();
  // Keeps the handler for the length of this call. A cancel completes the pending task as failed,
  // and the code after the wait cleans up as after any other end.
  const auto cancelling = _adsCancelClickGuard->Activate().OnCancelled(
      [this] { EndPendingShow({AdShowResult::Failed, "Clicked on cancel from game"}); });
  // Noted before Show, because OnShowCompleted and OnShowFailed take the placement from here. A
  // cancel leaves it in place, so a reward that arrives late can still be assigned.
  _lastAdPlacement = placementId;
  // Released when the coroutine ends, so the sound also comes back after a failed show.
  const platform::Hold silence = platform::TheMixer().Pause();
  try {
    _needs->Service.Show(adType.value_or(KindOf(placementId)), placementId);
  } catch (const std::exception& error) {
    CrashlyticsBridge::LogException(error, placementId);
    // Completes the task before it is awaited, so the wait below ends at once and the usual
    // cleaning up follows.
    EndPendingShow({AdShowResult::Failed, error.what()});
  }
  const AdOutcome outcome = co_await pending;

  // Checked this time, because the guard may have gone while the advert was open.
  if (_adsCancelClickGuard) _adsCancelClickGuard->Deactivate();
  platform::RunGuarded([this] { SyncRewardedVideoPlacementStates(); });
  if (outcome.Result != AdShowResult::Completed) ReportFailedShow(placementId, outcome);
  AdShown.SafeInvoke(outcome);
  co_return outcome;
}

// Unlike TryShowAd, doesn't ask first whether the placement is ready. The request goes to the
// service, and a problem comes back as an outcome other than Completed, which gives false.
Task<bool> AdsManager::ShowAdForReward(std::string placementId) {
  if (_needs->Orders.Redeem(WatchedAdvert(placementId))) co_return true;
  const AdOutcome outcome = co_await ShowAd(std::move(placementId));
  if (outcome.Result == AdShowResult::Completed) co_return true;
  Log::Error(
      fmt::format("Show Ad Result: {0} Info: {1}", platform::ToString(outcome.Result), outcome.Info.value_or("")));
  co_return false;
}

void AdsManager::SendFreeAdAnalyticEvent(const std::string& placementId) {
  _needs->Analytics.Send(FreeAdUsedAnalyticsEvent{placementId});
}

// These read the placement before EndPendingShow, because the waiting code continues inside that call and may start
// another show.
void AdsManager::OnShowCompleted(AdType type, const AdImpression& details) {
  LogAdvert(type, "RewardedVideoOnAdRewardedEvent", "InterstitialOnAdShowSucceeded", details);
  type == AdType::RewardedVideo ? _needs->Analytics.OnRVAdSeen() : _needs->Analytics.OnInterstitialAdSeen();
  // Empties the field, so a second report for the same advert finds no placement and writes down
  // no second voucher.
  const std::string placement = std::exchange(_lastAdPlacement, {});
  // Must come before EndPendingShow, because WriteDown tells by _currentAd whether a caller still
  // waits. Afterwards the field would be empty, and the player would get a voucher on top of the
  // reward.
  if (type == AdType::RewardedVideo && !placement.empty()) WriteDown(WatchedAdvert(placement));
  EndPendingShow({AdShowResult::Completed, std::nullopt, details});
  // Saved only now, so that the reward, or the voucher that replaces it, is saved together with this.
  platform::PerApplication<platform::Preferences>().Save();
  _needs->Analytics.OnAdSeen(details, placement);
}

void AdsManager::OnShowFailed(const AdError& error, const AdImpression& details) {
  const std::string placement = std::exchange(_lastAdPlacement, {});
  CrashlyticsBridge::LogException(
      fmt::format("Showing ad caused an error: {0} key:{1}, Code:{2}", error.Description, placement, error.Code));
  _needs->Toasts.RequestToShowGeneralError(TheLocalization().Translate("Code/Ad Display Failed"),
                                           TheLocalization().Translate("Code/Error By Ad Provider"));
  EndPendingShow({AdShowResult::Failed, error.Description, details});
  _needs->Analytics.OnAdFailed(error.Description, placement, details);
}

void AdsManager::EndPendingShow(AdOutcome outcome) {
  // Empties _currentAd before completing the show, because the waiting code continues inside
  // Complete and may store a new show there; clearing the field afterwards would drop that one.
  // Without a pending show, the call has no effect.
  if (auto show = std::exchange(_currentAd, std::nullopt)) show->Complete(std::move(outcome));
}

void AdsManager::WriteDown(const Voucher& watchedAdvert) {
  _needs->Orders.Keep(watchedAdvert);
  // A waiting caller gives the reward itself, so the voucher is used up at once. Otherwise it
  // stays. Suppose the player cancels and the video is rewarded after that: _currentAd is empty,
  // the voucher is kept, and the next TryShowAd for this placement returns true without an advert.
  if (_currentAd) {
    _needs->Orders.Redeem(watchedAdvert);
    return;
  }
  _needs->Toasts.RequestToShowGeneralError(TheLocalization().Translate("Code/Advert Was Watched"),
                                           TheLocalization().Translate("Code/Next Time Without An Advert"));
}

void AdsManager::ReportFailedShow(const std::string& placementId, const AdOutcome& outcome) {
  const std::string unexplained = "There was a problem with the 3rd party company";
  // An outcome without info gets the general text, which then goes through the same lookup as
  // other reasons. "Clicked on cancel from game", for example, is looked up as "Code/Clicked on
  // cancel from game". The log receives the untranslated reason.
  const std::string reason = outcome.Info.value_or(unexplained);
  // Our own reasons are translated. The service's reasons are shown as they are.
  _needs->Toasts.RequestToShowGeneralError(TheLocalization().Translate("Code/Failed To Show Ad"),
                                           TheLocalization().Find("Code/" + reason).value_or(reason));
  CrashlyticsBridge::LogException("Showing ad Failed key:" + placementId + " Info: " + reason);
}

void AdsManager::ShowNoAdToast() {
  _needs->Toasts.RequestToShowGeneralError(TheLocalization().Translate("Code/No Ad Available"),
                                           TheLocalization().Translate("Code/Sorry There Are No Available Ads"));
}

}  // namespace client
